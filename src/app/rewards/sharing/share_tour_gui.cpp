#include "app/rewards/sharing/share_tour_gui.hpp"

#include "app/account/user_service.hpp"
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
  auto package = args.Need<SharedReceived>(0);
  codePackageId_ = package->id;
  auto goods = package->goods.value_or(ReceivePackageGoodDto());
  name->SetText(goods.name);
  price->SetText(fmt::format("¥<size=39><b>{:.7g}</b></size>", goods.price));
  Texture2DCacheTools::DrawImage(opening, goods.image, image, cachedTextures_, 400);
  auto gift = co_await UserService::Instance->GetGiveInfo(codePackageId_);
  if (gift) co_await offer(goods.name, gift->exchange_code);
  co_await BaseGui::OnInitDataStart(opening);
}

Task<> ShareTourGui::offer(std::string packageName, std::string code) {
  if (thirdShareGui_) thirdShareGui_->node().DestroyNow();
  thirdShareGui_ = co_await GuiManager::Instance->CreateUINode<ThirdShareGui>(&node());
  if (!thirdShareGui_) co_return;
  ThirdShareGui& sheet = *thirdShareGui_;
  sheet.shareSuccess = {this, &ShareTourGui::onShareSuccess};
  sheet.shareFail = sheet.shareCancel =
      sheet.shareCancelClick = {this, [this] { GuiManager::Instance->Close(this); }};
  std::string text = fmt::format(GeneralText::ShareText1, GeneralText::DownloadURL(), code);
  sheet.OfferText(fmt::format(GeneralText::ShareTitle1, packageName), text, text);
}

void ShareTourGui::onShareSuccess() {
  TipManager::Instance->Toast("发送成功");
  SettingService::Instance->SetSelfGuideRecordShare(codePackageId_);
  PostNotification(NotificationName::Package_RefreshReceive);
  GuiManager::Instance->Close(this);
}

}  // namespace citywalk
