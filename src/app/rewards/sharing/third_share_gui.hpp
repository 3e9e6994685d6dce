#pragma once
#include "framework/device/share_manager.hpp"
#include "framework/screens/base_component.hpp"

namespace citywalk {

using SharePlatform = SocialApps::App;
enum class ShareContentType { Auto, Text, Image, Webpage = 4, MiniProgram = 11 };

// What is shared; whatever stays empty is left out. Of the pictures the first one counts.
struct ShareParams {
  ShareContentType contentType = ShareContentType::Auto;
  std::string text = "", title = "", site = "", url = "", titleurl = "";
  std::string imagePathUrl = "";   // on the web
  std::string imagePath = "";      // a file
  std::string imagePathName = "";  // delivered with the app
  std::string wxminiPath = "";     // a page of the mini-program
};

// Texts that take the place of the common ones at QQ.
struct QQShareInfo {
  std::string title, titleurl, text;
};

// The sheet that asks through which app to share. It lies over the node that it was made for and goes with
// the first outcome.
//
//   sheet->SetPlatformType({SharePlatform::WeChat, SharePlatform::QQ});
//   sheet->SetCommonArgs({.contentType = ShareContentType::Text, .text = "枕溪古镇"});
//   sheet->InitData();
class ThirdShareGui : public BaseComponent {
 public:
  void SetPlatformType(const std::vector<SharePlatform>& shown);
  void SetCommonArgs(ShareParams shared) { shared_ = std::move(shared); }
  void SetQQCommonArgs(ShareContentType contentType, QQShareInfo info);
  void SetImage(ShareContentType contentType, std::string imagePath) {
    SetCommonArgs({.contentType = contentType, .imagePath = std::move(imagePath)});
  }

  static ShareParams Invitation();  // to get the app
  // To a friend at WeChat or QQ, who finds the app at the link
  void OfferText(const std::string& title, const std::string& text, const std::string& qqText);

  void InitData();                                            // the visitor chooses the app
  void InitData(SharePlatform platform) { share(platform); }  // at once
  void CloseView();
  bool HasMask() const;
  void SetHasMask(bool shown);

  Callback<> shareSuccess, shareFail, shareCancel;  // how the share ended that it started
  Callback<> shareCancelClick;                      // the visitor closed it
  bool destoryPanelWhenCallback = true;

  void OnCreate() override;

 private:
  Task<> share(SharePlatform platform);
  Task<std::string> getShareContent(SharePlatform platform);
  static Task<std::string> saveIcon(std::string name);
  void finish(const Callback<>& told);

  Ref<Node> center, closeBG, close;
  Ref<Node> shareWX, shareQQ, shareWEIBO, shareMoments, shareQZone;
  FIELDS(ThirdShareGui, BaseComponent, center, closeBG, close, shareWX, shareQQ, shareWEIBO, shareMoments,
         shareQZone)
  std::vector<std::pair<SharePlatform, Ref<Node>>> buttons_;

  ShareParams shared_;
  std::optional<QQShareInfo> qqShareInfo_;
};

}  // namespace citywalk
