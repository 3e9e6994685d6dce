#include "app/account/third_login_gui.hpp"

#include "app/account/bind_phone_gui.hpp"
#include "app/account/login_ctrl.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(ThirdLoginGui);

void ThirdLoginGui::Loaded() {
  auto on_click = [&](Node& button, ThirdLoginType type, ShareManager::App app) {
    EventTriggerListener::Get(button).OnClick.Add(this, [this, type, app](Node*) {
      LoginCtrl::Instance().AfterConsent({this, [this, type, app] { logIn(type, app); }});
    });
  };
  on_click(*loginWX, ThirdLoginType::WeChat, ShareManager::App::WeChat);
  on_click(*loginQQ, ThirdLoginType::QQ, ShareManager::App::QQ);
  loginWX->SetActive(Core::ReLoginWxOpen);
  loginPanel->SetActive(loginWX->ActiveSelf() || loginQQ->ActiveSelf() || loginApple->ActiveSelf());
  ShareManager& apps = ShareManager::Instance();
  apps.LoginSuccess = {this, [this](const std::string& open_id, const std::string& access_token) {
                         LoginSuccess({thirdLoginType_, open_id, access_token});
                       }};
  apps.LoginFail = {this, [this](const std::string&) { onFail(); }};
}

void ThirdLoginGui::logIn(ThirdLoginType type, ShareManager::App app) {
  thirdLoginType_ = type;
  ShareManager::Instance().SetAuthorize(app);
}

void ThirdLoginGui::onFail() const { TipManager::Instance->Toast("授权没有成功，请再试一次"); }

Task<> ThirdLoginGui::LoginSuccess(ThirdIdentity identity) {
  BusyHold busy({0});
  std::optional<bool> bound = co_await UserService::Instance->CheckThirdLogin(identity);
  if (!bound) co_return;
  if (!*bound) {
    GuiManager::Instance->Open<BindPhoneGui>({identity});
    co_return;
  }
  LoginResult login = co_await UserService::Instance->LoginByThirdToken(identity);
  if (login) LoginCtrl::Instance().EndLogin(login, LoginMethod::LoginByThird);
}

}  // namespace citywalk
