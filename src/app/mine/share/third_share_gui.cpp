#include "app/mine/share/third_share_gui.hpp"

#include "app/points/area/lbs_service.hpp"
#include "assets/resource_service.hpp"
#include "framework/device/capture_screens.hpp"
#include "framework/device/share_manager.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/settings/app_config.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(ThirdShareGui);

namespace {

// A number that the social apps' own kinds know it by
int ShareTypeOf(ShareContentType type) {
  int number = static_cast<int>(type);
  return number == 0 ? 1 : number == 10 ? 11 : number;
}

Task<std::string> SaveIcon(std::string name) {
  SharedPicture icon = co_await ResourceService::Instance->LoadTexture2DAsync(name);
  std::string path = icon ? CaptureScreens::Keep(icon, name + ".png") : "";
  if (path.empty()) throw std::runtime_error("the picture " + name + " can't be shared");
  co_return path;
}

}  // namespace

Task<std::optional<Outcome>> ThirdShareGui::Share(Ref<citywalk::Node> page,
                                                  std::vector<SharePlatform> targets, ShareArgs what) {
  while (page && page->Parent() && !page->Get<BaseGui>()) page = page->Parent();
  auto sheet = co_await GuiManager::Instance->CreateUINode<ThirdShareGui>(page);
  if (!sheet) co_return std::nullopt;
  TaskSource<std::optional<SharePlatform>> choice;
  sheet->chosen_ = [choice](SharePlatform target) { choice.Finish(target); };
  sheet->Closed = [choice] { choice.Finish(std::nullopt); };
  sheet->setPlatformType(targets);
  auto target = co_await choice.Get();
  if (sheet) sheet->node().Destroy();
  if (!target) co_return std::nullopt;
  co_return co_await ShareTo(*target, std::move(what));
}

Task<Outcome> ThirdShareGui::ShareTo(SharePlatform target, ShareArgs what) {
  ShareParams record = co_await GetShareContent(target, std::move(what));
  co_return co_await ShareManager::Instance().Share(target, ToJson(record));
}

ShareArgs ThirdShareGui::TheApp() {
  std::string page = GeneralText::DownloadURL();
  return {.contentType = ShareContentType::Webpage,
          .text = GeneralText::ShareText0,
          .title = GeneralText::ShareTitle0,
          .url = page,
          .titleurl = page,
          .imagePathName = GeneralText::ShareFileName};
}

// Always in the order of the layout
void ThirdShareGui::setPlatformType(const std::vector<SharePlatform>& wanted) {
  for (auto& button : targets->Children()) {
    auto target = static_cast<SharePlatform>(std::stoi(button->Name()));
    button->SetActive(std::ranges::count(wanted, target) > 0);
    OnTap(*this, *button, {this, [this, target] { chosen_(target); }});
  }
}

Task<ThirdShareGui::ShareParams> ThirdShareGui::GetShareContent(SharePlatform target, ShareArgs what) {
  bool weChat = target == SharePlatform::WeChat;
  auto& area = LBSService::Instance->CurrCityScenic();
  if (weChat && what.title.empty() && area) what.title = area->name;

  ShareParams record;
  auto set = [&record](const char* key, const std::string& text) {
    if (!text.empty()) record[key] = JsonValue::Of(text);
  };
  record["contentType"] = JsonValue::Of(static_cast<int>(what.contentType));
  record["shareType"] = JsonValue::Of(ShareTypeOf(what.contentType));
  set("title", what.title);
  set("text", what.text);
  set("url", what.url);
  set("site", what.site);
  set("siteUrl", what.url);
  set("wxPath", what.wxminiPath);
  set("mini_program_path", what.wxminiPath);
  set("titleUrl", what.titleurl);
  if (!what.imagePathUrl.empty())
    set("imageUrl", what.imagePathUrl);
  else if (!what.imagePath.empty())
    set("imagePath", what.imagePath);
  else if (!what.imagePathName.empty())
    set("imagePath", co_await SaveIcon(what.imagePathName));

  if (target == SharePlatform::QQ && what.qqShareInfo) {
    record["title"] = JsonValue::Of(what.qqShareInfo->title);
    record["titleUrl"] = JsonValue::Of(what.qqShareInfo->titleurl);
    record["text"] = JsonValue::Of(what.qqShareInfo->text);
  }
  if (weChat && what.contentType == ShareContentType::MiniProgram)
    set("wxUserName", Config().Contact.WeChatAccount);
  co_return record;
}

}  // namespace citywalk
