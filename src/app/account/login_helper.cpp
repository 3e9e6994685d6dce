#include "app/account/login_helper.hpp"

#include "app/account/user_info_service.hpp"
#include "app/start/core_loader.hpp"
#include "app/town/area/lbs_service.hpp"
#include "framework/developer/crash_report_mgr.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/general_text.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
HOST_COMPONENT(LoginHelper);

Task<> LoginHelper::Login() {
  if (gloginGui) co_return;
  Ref<BaseGui> screen = co_await GuiManager::Instance->OpenAsyncNoOpen("LoginGui");
  gloginGui = dynamic_cast<LoginGui*>(screen.Get());
}

void LoginHelper::Show() {
  if (!gloginGui) return;
  if (Node* layer = GuiManager::Instance->belongLayerTransforms[gloginGui->BelongLayer])
    gloginGui->node().SetParent(*layer);
  gloginGui->Open();
  GuiManager::Instance->SetUIBGBackActive(false);
}

Task<> LoginHelper::LoginVaidMain() {
  if (auto* reporter = Core::Instance->Get<CrashReportMgr>()) reporter->InitCrashReport();
  Core::Instance->SendCommand(CtrlName::LoginCtrl, CmdName::LoginAniEnd);
  AudioManager::Instance().PauseMusic();
  co_await GuiManager::Instance->OpenAsync("MainGui");
}

Task<> LoginHelper::AskAhead() {
  UserInfoService::Instance->GetUserData();
  co_await LBSService::Instance->SetDefaultCityScenic();
  Core::Instance->SendCommand(CtrlName::AssetDownLoadCtrl, CmdName::DownloadScene);
}

// A fresh login screen takes the place of all others and their questions, fresh controllers that of what they
// knew.
Task<> LoginHelper::LoginReopen(std::string why) {
  if (gloginGui) GuiManager::Instance->ReleaseGui(gloginGui);
  gloginGui = nullptr;
  co_await Login();
  GuiManager::Instance->ReleaseAllGuiExcept(gloginGui);
  CoreLoader::InitController();
  TipManager::Instance->CloseNewPop();
  Show();
  if (!why.empty()) TipManager::Instance->ShowNewPop1({.message = why, .title = GeneralText::PopTitle1});
}

}  // namespace citywalk
