#include "app/mine/share/share_tour_gui.hpp"

#include "app/account/user_service.hpp"
#include "app/mine/share/third_share_gui.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(ShareTourGui);

void ShareTourGui::Init() {
  BaseGui::Init();
  OnClick("Close", {this, [this] { GuiManager::Instance->Close(this); }});
}

Task<> ShareTourGui::OnInitDataStart(Scope& opening) {
  package_ = args.Need<ReceivePackageDto>(0);
  auto goods = package_.goods.value_or(ReceivePackageGoodDto());
  packageName->SetText(goods.name);
  price->SetText(fmt::format("¥<size=39><b>{:.7g}</b></size>", goods.price));
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(opening, goods.image, image, cachedTextures_, 526);
  auto gift = co_await UserService::Instance->GetGiveInfo(package_.id);
  co_await BaseGui::OnInitDataStart(opening);
  if (gift) share(opening, gift->exchange_code);
}

Task<> ShareTourGui::share(Scope& opening, std::string code) {
  std::string page = GeneralText::DownloadURL();
  std::string title = fmt::format(fmt::runtime(GeneralText::ShareTitle1), packageName->Text());
  std::string text = title + "\n" + fmt::format(fmt::runtime(GeneralText::ShareText1), page, code);
  auto outcome = co_await ThirdShareGui::Share(
      node(), {SharePlatform::WeChat, SharePlatform::QQ},
      {.contentType = ShareContentType::Text,
       .text = text,
       .title = title,
       .titleurl = page,
       .qqShareInfo = QQShareInfo{.title = title, .titleurl = page, .text = text}});
  GuiManager::Instance->Close(this);
  if (outcome != Outcome::Success) co_return;
  TipManager::Instance->Toast("发送成功");
  SettingService::Instance->SetSelfGuideRecordShare(package_.id);
  PostNotification(NotificationName::Package_RefreshReceive);
}

}  // namespace citywalk
