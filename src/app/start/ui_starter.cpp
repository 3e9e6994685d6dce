#include "app/start/ui_starter.hpp"

#include "app/account/login_helper.hpp"
#include "app/account/user_service.hpp"
#include "app/channel/socket_helper.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/account.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/screen_manager.hpp"
#include "framework/settings/setting_service.hpp"
#include "framework/text/filter_help.hpp"

namespace citywalk {
HOST_COMPONENT(UIStarter);

void UIStarter::OnCreate() {
  Instance = this;
  account().SocketReLogin = [this] { SocketReLogin(); };
}

void UIStarter::Loaded() {
  GuiManager::Instance->InitBelongLayerTransforms();
  ScreenManager::Init();
  start();
}

Task<> UIStarter::start() {
  co_await LoginHelper::Instance->Login();
  FilterHelp::Instance->InitSentiWords();
  SettingService::Instance->SetGuideComplete(GuideType::First);
  Core::Instance->SendCommand(CtrlName::AssetDownLoadCtrl, CmdName::DownloadScene);
  TokenValid();
  loadBjFen();
}

Task<> UIStarter::loadBjFen() {
  bjFen = co_await GuiManager::Instance->CreateUINode("bj_fen", node());
  if (bjFen) bjFen->SetActive(false);
}

void UIStarter::TokenValid() {
  if (std::exchange(bTokenValidExe_, true)) return;
  UserService& user = *UserService::Instance;
  if (!user.IsLogin()) return LoginHelper::Instance->Show();
  if (!user.TokenValid()) {
    TipManager::Instance->Toast("验证过期！请重新登录");
    return user.LogoutClearData();
  }
  if (!Core::ReDeSocket || Core::RePreMasterServer) return OnConnectAction(true);
  SocketHelper::Instance->ConnectAction.Add(this, &UIStarter::OnConnectAction);
  SocketHelper::Instance->Connect();
  LoginHelper::AskAhead();
}

void UIStarter::OnConnectAction(bool connected) {
  SocketHelper::Instance->ConnectAction.Remove(this, &UIStarter::OnConnectAction);
  if (connected) LoginHelper::Instance->LoginVaidMain();
}

void UIStarter::SocketReLogin() {
  bTokenValidExe_ = false;
  TokenValid();
}

}  // namespace citywalk
