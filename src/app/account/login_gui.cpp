#include "app/account/login_gui.hpp"

#include "app/account/login_helper.hpp"
#include "app/account/user_service.hpp"
#include "app/channel/socket_helper.hpp"
#include "framework/device/camera_helper.hpp"
#include "framework/device/mobile_audio_interface.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"
#include "net/version_service.hpp"

namespace citywalk {
HOST_COMPONENT(LoginGui);

void LoginGui::Init() {
  BaseGui::Init();
  IsBase = true;
  MobileAudioInterface::Instance->StopMobileAudio();  // the last user's guide
  visitLoginBtnGo->SetActive(false);
  OnClick("VisitLoginBtnGo", {this, [this] { handOver(); }});
  OnClick("CloseBtn", {this, &LoginGui::showNumberView});
  OnClick("Login", {this, [this] { LoginCtrl::Instance().AfterConsent({this, &LoginGui::loginByDevice}); }});
  code->Follow(*inputCode);
  code->PullCode = {this, &LoginGui::loginByDevice};
  AddObserver(NotificationName::Login, {this, &LoginGui::onLogin});
}

void LoginGui::SetArgs() {
  inputNumber->SetText(args.Get<std::string>(0));
  getCodeBtn->InitData("");
}

// The privacy dialog comes once, when the server asks for it.
Task<> LoginGui::OnInitDataStart(Scope& opening) {
  bool ask = false;
  if (!SettingService::Instance->IsGuideComplete(GuideType::PrvacyPermit)) {
    auto record = co_await VersionService::Instance->GetServerVersion();
    ask = record && record->is_secret;
  }
  privacyView->node().SetActive(ask);
  co_await BaseGui::OnInitDataStart(opening);
}

void LoginGui::OnAppearStart() {
  CameraHelper::ClearUi(Camera::ClearFlags::Depth);
  CameraHelper::ShowLoginEffects(true);
  ui->SetActive(true);
  effect->EndAnimation();
  showNumberView();
}

void LoginGui::showNumberView() {
  inputNumber->node().SetActive(true);
  closeBtn->SetActive(false);
  code->node().SetActive(false);
  inputCode->SetText("");
}

// The phone's own identity is the account.
Task<> LoginGui::loginByDevice() {
  if (busy_) co_return;  // a second tap while one is under way
  busy_.emplace(Args{0});
  LoginResult login = co_await UserService::Instance->LoginByCodeDevice(loginAccount_.GetAccount());
  if (!login) busy_.reset();
  LoginCtrl::Instance().EndLogin(login, LoginMethod::LoginByCode);
}

void LoginGui::onLogin(const Args& args) {
  auto event = args.Get<LoginEvent>(0);
  if (!event.IsSuccess || event.Method == LoginMethod::OneLogin || !IsOpened) return;
  TipManager::Instance->Toast("登录成功!");
  if (!Core::ReDeSocket || Core::RePreMasterServer) return onConnected(true);
  if (!busy_) busy_.emplace(Args{0});
  SocketHelper::Instance->ConnectAction.Add(this, &LoginGui::onConnected);
  SocketHelper::Instance->Connect();
  LoginHelper::AskAhead();
}

void LoginGui::onConnected(bool connected) {
  SocketHelper::Instance->ConnectAction.Remove(this, &LoginGui::onConnected);
  if (!connected) return busy_.reset();
  handOver();
}

// The main screen comes up under this one, whose scene then fades away. Ends with this screen, so that a
// logout meanwhile doesn't close the next one.
Task<> LoginGui::handOver() {
  constexpr float kFade = 2;
  Ref<BaseGui> main = co_await GuiManager::Instance->OpenAsync("MainGui");
  bool shown = co_await GuiManager::Shown(main);
  busy_.reset();
  if (!shown) co_return;
  ui->SetActive(false);
  CameraHelper::ClearUi(Camera::ClearFlags::SolidColor);
  effect->LoadMainAnimation();
  co_await Seconds(kFade);
  SendCommand(CtrlName::LoginCtrl, CmdName::LoginAniEnd);
}

void LoginGui::OnDisappearEnd() {
  CameraHelper::ShowLoginEffects(false);
  GuiManager::Instance->ReleaseGui(this);
}

}  // namespace citywalk
