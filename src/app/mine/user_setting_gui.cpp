#include "app/mine/user_setting_gui.hpp"

#include "app/account/login_ctrl.hpp"
#include "app/account/user_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(UserSettingGui);

void UserSettingGui::Init() {
  BaseGui::Init();
  tell(*musicSlider, SettingType::Music);
  tell(*backMusicSlider, SettingType::BackMusic);
  tell(*voiceSlider, SettingType::Voice);
  tell(*shakeToggle, SettingType::Shake);
  tell(*remindToggle, SettingType::Remind);
  for (auto [entry, document] : {std::pair("Service", "Law"), {"Privacy", "Privacy"}})
    OnClick(entry, [document] { LoginCtrl::Instance().OpenDocument(document); });
  for (auto [entry, screen] :
       {std::pair("Customer", "CustomerGui"), {"Account", "AccountGui"}, {"AboutUs", "AboutUsGui"}})
    OnClick(entry, [screen] { GuiManager::Instance->Open(screen); });
  OnClick("Logout", {this, [this] { logoutConfirmPanel->SetActive(true); }});
  OnClick("Cancel", {this, [this] { logoutConfirmPanel->SetActive(false); }});
  OnClick("Confirm", {this, [this] {
                        logoutConfirmPanel->SetActive(false);
                        UserService::Instance->Logout();
                      }});
}

template <class Control>
void UserSettingGui::tell(Control& control, SettingType type) {
  control.onValueChanged.Add(this, [this, type](auto value) {
    SendCommand(CtrlName::MineCtrl, CmdName::UpdateSetting, {type, value});
  });
}

Task<> UserSettingGui::OnInitDataStart(Scope& opening) {
  setSettingValue();
  co_await BaseGui::OnInitDataStart(opening);
}

void UserSettingGui::setSettingValue() {
  auto& settings = *SettingService::Instance;
  logoutConfirmPanel->SetActive(false);
  shakeToggle->SetIsOn(settings.Shake());
  remindToggle->SetIsOn(settings.Remind());
  musicSlider->SetValue(settings.MusicVolume());
  voiceSlider->SetValue(settings.AudioVolume());
  backMusicSlider->SetValue(settings.BackMusicVolume());
}

}  // namespace citywalk
