#include "app/guide/station/select_interactive_mode_gui.hpp"

#include "app/guide/arrival/open_arrival.hpp"
#include "app/map/location/location_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(SelectInteractiveModeGui);

void SelectInteractiveModeGui::Init() {
  BaseGui::Init();
  OnClick("SureBtn", {this, &SelectInteractiveModeGui::confirm});
  for (const char* way_out : {"CloseBtn", "Bg"})
    OnClick(way_out, {this, [this] { GuiManager::Instance->Close(this); }});
}

Task<> SelectInteractiveModeGui::OnInitDataStart(Scope& opening) {
  toggles.at(static_cast<int>(SettingService::Instance->InteractiveMode()))->SetIsOn(true);
  return BaseGui::OnInitDataStart(opening);
}

void SelectInteractiveModeGui::confirm() {
  auto chosen = std::ranges::find_if(toggles, [](auto& toggle) { return toggle->IsOn(); });
  auto mode = static_cast<InteractiveMode>(chosen - toggles.begin());
  InteractiveMode before = SettingService::Instance->InteractiveMode();
  SettingService::Instance->SetInteractiveMode(mode);
  LocationManager::Instance().SetOn(mode != InteractiveMode::OnlyWatch);
  GuiManager::Instance->Close(this);
  PostNotification(NotificationName::Line_RefresgMode);
  if (mode == InteractiveMode::OnlyListen)
    TellRest();
  else if (before == InteractiveMode::OnlyListen)
    AskAtStation();
}

}  // namespace citywalk
