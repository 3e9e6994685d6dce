#include "app/rewards/sharing/third_share_gui.hpp"

#include "app/town/area/lbs_service.hpp"
#include "assets/resource_service.hpp"
#include "framework/developer/debugger.hpp"
#include "framework/device/capture_screens.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/settings/app_config.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(ThirdShareGui);

void ThirdShareGui::OnCreate() {
  buttons_ = {{SharePlatform::WeChat, shareWX},
              {SharePlatform::QQ, shareQQ},
              {SharePlatform::SinaWeibo, shareWEIBO},
              {SharePlatform::WeChatMoments, shareMoments},
              {SharePlatform::QZone, shareQZone}};
  for (auto& [platform, button] : buttons_)
    OnTap(*this, *button, {this, [this, platform] {
                             CloseView();
                             share(platform);
                           }});
  for (auto& way_out : {close, closeBG})
    OnTap(*this, *way_out, {this, [this] { finish(shareCancelClick); }}, "exit");
}

void ThirdShareGui::SetPlatformType(const std::vector<SharePlatform>& shown) {
  for (auto& [platform, button] : buttons_) button->SetActive(std::ranges::count(shown, platform) > 0);
}

void ThirdShareGui::SetQQCommonArgs(ShareContentType contentType, QQShareInfo info) {
  shared_.contentType = contentType;
  qqShareInfo_ = std::move(info);
}

ShareParams ThirdShareGui::Invitation() {
  std::string page = GeneralText::DownloadURL();
  return {.contentType = ShareContentType::Webpage,
          .text = GeneralText::ShareText0,
          .title = GeneralText::ShareTitle0,
          .url = page,
          .titleurl = page,
          .imagePathName = GeneralText::ShareFileName};
}

void ThirdShareGui::OfferText(const std::string& title, const std::string& text, const std::string& qqText) {
  std::string page = GeneralText::DownloadURL();
  SetPlatformType({SharePlatform::WeChat, SharePlatform::QQ});
  SetCommonArgs(
      {.contentType = ShareContentType::Text, .text = title + "\n" + text, .title = title, .titleurl = page});
  SetQQCommonArgs(ShareContentType::Text, {.title = title, .titleurl = page, .text = title + "\n" + qqText});
  InitData();
}

void ThirdShareGui::InitData() { center->SetActive(true); }
void ThirdShareGui::CloseView() { center->SetActive(false); }
bool ThirdShareGui::HasMask() const { return closeBG->ActiveSelf(); }
void ThirdShareGui::SetHasMask(bool shown) { closeBG->SetActive(shown); }

Task<> ThirdShareGui::share(SharePlatform platform) {
  std::string content = co_await getShareContent(platform);
  switch (co_await ShareManager::Instance().Share(platform, content)) {
    case Outcome::Success:
      co_return finish(shareSuccess);
    case Outcome::Fail:
      co_return finish(shareFail);
    case Outcome::Cancel:
      co_return finish(shareCancel);
  }
}

void ThirdShareGui::finish(const Callback<>& told) {
  told();
  if (destoryPanelWhenCallback) node().Destroy();
}

// The phone's side reads these keys.
Task<std::string> ThirdShareGui::getShareContent(SharePlatform platform) {
  std::map<std::string, JsonValue> record;
  auto put = [&record](const char* key, const std::string& text) {
    if (!text.empty()) record[key] = JsonValue::Of(text);
  };
  int type = static_cast<int>(shared_.contentType);
  record["contentType"] = JsonValue::Of(type);
  record["shareType"] = JsonValue::Of(type == 0 ? 1 : type == 10 ? 11 : type);
  put("title", shared_.title);
  put("text", shared_.text);
  put("url", shared_.url);
  put("site", shared_.site);
  put("siteUrl", shared_.url);
  put("wxPath", shared_.wxminiPath);
  put("mini_program_path", shared_.wxminiPath);
  put("titleUrl", shared_.titleurl);

  if (!shared_.imagePathUrl.empty())
    put("imageUrl", shared_.imagePathUrl);
  else if (!shared_.imagePath.empty())
    put("imagePath", shared_.imagePath);
  else if (!shared_.imagePathName.empty())
    put("imagePath", co_await saveIcon(shared_.imagePathName));

  auto& area = LBSService::Instance->CurrCityScenic();
  if (platform == SharePlatform::WeChat && shared_.title.empty() && area) put("title", area->name);
  if (platform == SharePlatform::QQ && qqShareInfo_)
    for (auto& [key, text] : {std::pair("title", qqShareInfo_->title),
                              {"titleUrl", qqShareInfo_->titleurl},
                              {"text", qqShareInfo_->text}})
      record[key] = JsonValue::Of(text);
  if (platform == SharePlatform::WeChat && shared_.contentType == ShareContentType::MiniProgram)
    put("wxUserName", Config().Contact.WeChatMiniProgram);
  co_return ToJson(record);
}

// Social apps take pictures as files.
Task<std::string> ThirdShareGui::saveIcon(std::string name) {
  SharedPicture picture = co_await ResourceService::Instance->LoadTexture2DAsync(name);
  co_return co_await CaptureScreens::Keep(picture, name + ".png");
}

}  // namespace citywalk
