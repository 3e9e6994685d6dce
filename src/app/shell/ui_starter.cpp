/*
 * Takes the app from its start to the login screen or the main one. Loaded prepares the layers and
 * runs start, which waits for LoginHelper before TokenValid chooses the way on. The account keeps
 * a callback to SocketReLogin, which makes that choice again.
 */
#include "app/shell/ui_starter.hpp"

#include "app/shell/login_helper.hpp"
#include "app/shell/socket_helper.hpp"
#include "app/shell/user_info_service.hpp"
#include "app/shell/user_service.hpp"
#include "framework/account.hpp"
#include "framework/bus_names.hpp"
#include "framework/core.hpp"
#include "framework/filter_help.hpp"
#include "framework/gui_manager.hpp"
#include "framework/screen_manager.hpp"
#include "framework/setting_service.hpp"
#include "framework/tip_manager.hpp"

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
  // Goes through once; later calls return here until SocketReLogin clears the flag.
  if (std::exchange(bTokenValidExe, true)) return;
  UserService& user = *UserService::Instance;
  if (!user.IsLogin()) return LoginHelper::Instance->Show();
  if (!user.TokenValid()) {
    TipManager::Instance->Toast("验证过期！请重新登录");
    return user.LogoutClearData();
  }
  // When no socket is wanted, the connection counts as made and the main screen follows at once.
  if (!Core::ReDeSocket || Core::RePreMasterServer) return OnConnectAction(true);
  // Added before Connect, so a result that comes during the call is heard.
  SocketHelper::Instance->ConnectAction.Add(this, &UIStarter::OnConnectAction);
  SocketHelper::Instance->Connect();
}

void UIStarter::OnConnectAction(bool connected) {
  // Removed at the first result, so later reconnects don't open the main screen again.
  SocketHelper::Instance->ConnectAction.Remove(this, &UIStarter::OnConnectAction);
  if (connected) LoginHelper::Instance->LoginVaidMain();
}

void UIStarter::SocketReLogin() {
  bTokenValidExe = false;
  TokenValid();
}

}  // namespace citywalk
