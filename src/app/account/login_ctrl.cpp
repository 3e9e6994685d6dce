#include "app/account/login_ctrl.hpp"

#include "app/common/book_protocal_gui.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(LoginCtrl);

LoginCtrl& LoginCtrl::Instance() { return *Core::Instance->GetController<LoginCtrl>(CtrlName::LoginCtrl); }

void LoginCtrl::SetIsAgree(bool agree) {
  isAgree_ = agree;
  OnAgree_Action();
}

void LoginCtrl::AfterConsent(Callback<> next) {
  if (isAgree_) return next();
  TipManager::Instance->ShowNewPop1(
      {.message = "需同意<a href=Law><b><color=#295FFF>《用户协议》</color></b></a>和<a "
                  "href=Privacy><b><color=#295FFF>"
                  "《隐私政策》</color></b></a>",
       .title = GeneralText::PopTitle1,
       .ok = "同意",
       .okAction = {this,
                    [this, next] {
                      SetIsAgree(true);
                      next();
                    }},
       .textAction = {this, &LoginCtrl::OpenDocument}});
}

void LoginCtrl::OpenDocument(const std::string& link) {
  if (link == "Law") GuiManager::Instance->Open<BookProtocalGui>({GeneralText::LawURL(), "用户协议", 1});
  if (link == "Privacy")
    GuiManager::Instance->Open<BookProtocalGui>({GeneralText::PrivacyURL(), "隐私政策", 2});
}

void LoginCtrl::EndLogin(const LoginResult& login, LoginMethod method) {
  PostNotification(NotificationName::Login, {LoginEvent{login.has_value(), method}});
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
