/*
 * Keeps the visitor's consent to the terms and turns login and logout commands into notifications.
 * When the login animation ends, it closes the login screen and records that the first entry is
 * over.
 */
#include "app/shell/login_ctrl.hpp"

#include "framework/bus_names.hpp"
#include "framework/core.hpp"
#include "framework/gui_manager.hpp"
#include "framework/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(LoginCtrl);

LoginCtrl& LoginCtrl::Instance() { return *Core::Instance->GetController<LoginCtrl>(CtrlName::LoginCtrl); }

void LoginCtrl::SetIsAgree(bool agree) {
  isAgree_ = agree;
  // Runs after isAgree_ is stored, because LoginGui's handler reads the consent back through
  // IsAgree.
  OnAgree_Action();
}

AnyValue LoginCtrl::ExecuteCommand(const std::string& command, const Args& args) {
  if (command == CmdName::Login) PostNotification(NotificationName::Login, args);
  if (command == CmdName::Logout) PostNotification(NotificationName::Logout, args);
  if (command == CmdName::LoginAniEnd) {
    GuiManager::Instance->Close("LoginGui");
    auto& settings = *SettingService::Instance;
    if (!settings.IsNotFirstEnter()) settings.SetIsNotFirstEnter(true);
  }
  return {};
}

}  // namespace citywalk
