#pragma once
#include "host/base/ordered_map.hpp"
#include "host/data/json.hpp"
#include "host/device/device.hpp"
#include "ui/scrolling/sheet_panel.hpp"

namespace citywalk {

using SharePlatform = SocialApps::App;
enum class ShareContentType { None = 0, Text = 1, Image = 2, Webpage = 4, MiniProgram = 11 };

// Texts that take the place of the common ones for QQ
struct QQShareInfo {
  std::string title, titleurl, text;
};

// What is shared. Of several pictures the last one counts.
struct ShareArgs {
  ShareContentType contentType = ShareContentType::None;
  std::string text, title, site, url, titleurl;
  std::string imagePathName = "";  // a picture of the app
  std::string imagePath = "";      // a file
  std::string imagePathUrl = "";   // on the web
  std::string wxminiPath = "";
  std::optional<QQShareInfo> qqShareInfo = std::nullopt;
};

// The one way to share something: the visitor picks a social app on a sheet over the page.
//
//   auto outcome = co_await ThirdShareGui::Share(node(), {SharePlatform::WeChat, SharePlatform::QQ}, {…});
class ThirdShareGui : public SheetPanel {
 public:
  // Over the page that `page` belongs to. How it went; none when the visitor closed the sheet
  static Task<std::optional<Outcome>> Share(Ref<citywalk::Node> page, std::vector<SharePlatform> targets,
                                            ShareArgs what);
  static Task<Outcome> ShareTo(SharePlatform target, ShareArgs what);  // without asking

  static ShareArgs TheApp();  // a link to its download

  // What the social app gets
  using ShareParams = OrderedMap<std::string, JsonValue>;
  static Task<ShareParams> GetShareContent(SharePlatform target, ShareArgs what);

 private:
  void setPlatformType(const std::vector<SharePlatform>& targets);

  Ref<citywalk::Node> targets;  // a button for each, named by its number
  FIELDS(ThirdShareGui, SheetPanel, targets)
  Callback<SharePlatform> chosen_;
};

}  // namespace citywalk
