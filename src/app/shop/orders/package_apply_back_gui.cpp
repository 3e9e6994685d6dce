#include "app/shop/orders/package_apply_back_gui.hpp"

#include "app/common/common_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core_settings.hpp"
#include "framework/kernel/event_records.hpp"
#include "framework/screens/gui_header.hpp"
#include "framework/screens/gui_manager.hpp"
#include "ui/choices/toggle_type.hpp"

namespace citywalk {
HOST_COMPONENT(PackageApplyBackGui);

void PackageApplyBackGui::Init() {
  BaseGui::Init();
  Header->BackHandle = {
      this, [this] { PostNotification(NotificationName::OpenMainFooterPanel, {FooterPanelType::Mine}); }};
  OnClick("TourBtn", {this, &PackageApplyBackGui::use});
  OnClick("Phone", [] { TipManager::Instance->ShowPhone(); });
}

// The way back doesn't lead into the shop again.
void PackageApplyBackGui::SetArgs() {
  for (auto* page : {"FineFoodGui", "FoodDetailGui", "PackageDetailGui", "PackageStoreNextGui"})
    GuiManager::Instance->Close(page);
  bool codes = CoreSettings::IsShowCdKey;
  bool bare = codes && args.Get<PayType>(0) == PayType::MemberPackage;
  Header->SetIsTransparentBackground(bare);
  Header->SetTitle(bare ? "" : Heading);
  tipsText->SetActive(!codes);
  cdKeyPanel->node().SetActive(codes);
  if (codes) cdKeyPanel->InitCdKeyPanel(args.Need<std::string>(1));
}

Task<> PackageApplyBackGui::OnInitDataStart(Scope& opening) {
  phone->SetText(
      fmt::format("客服电话：<color=#1287FF>{}</color>", co_await CommonService::Instance->SetTelPhone()));
  co_await BaseGui::OnInitDataStart(opening);
}

void PackageApplyBackGui::use() {
  auto bought = args.Get<PayType>(0);
  auto tab = bought == PayType::Ticket          ? ToggleType::Play_Ticket
             : bought == PayType::MemberPackage ? ToggleType::Play_Package
             : bought == PayType::Food          ? ToggleType::Play_Food
                                                : ToggleType::None;
  GuiManager::Instance->Close(this);
  GuiManager::Instance->Open("PlayToBeUsedGui", {tab});
}

}  // namespace citywalk
