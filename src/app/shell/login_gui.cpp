/*
 * Logs the visitor in by the device's id once the terms are accepted, then opens the main screen.
 * A tap leads through onLoginClick to loginByDevice, which sends the Login command; LoginCtrl
 * sends it back as a notification, and onLogin takes it on to onConnected and handOver. Consent
 * lives in LoginCtrl, so the tick here only mirrors it.
 */
#include "app/shell/login_gui.hpp"

#include "app/shell/login_helper.hpp"
#include "app/shell/socket_helper.hpp"
#include "app/shell/user_info_service.hpp"
#include "app/shell/user_service.hpp"
#include "app/shell/version_service.hpp"
#include "framework/bus_names.hpp"
#include "framework/core.hpp"
#include "framework/general_text.hpp"
#include "framework/gui_manager.hpp"
#include "framework/setting_service.hpp"
#include "framework/tip_manager.hpp"
#include "framework/utils.hpp"
#include "framework/web_manager.hpp"
#include "host/node_ref.hpp"
#include "ui/event_trigger_listener.hpp"

namespace citywalk {
HOST_COMPONENT(LoginGui);

void LoginGui::Init() {
  BaseGui::Init();
  IsBase = true;
  auto& refs = *Get<NodeRef>();
  auto on_click = [&](const char* name, auto handler) {
    EventTriggerListener::Get(*refs[name]).OnClick.Add(this, handler);
  };
  on_click("Login", [this](Node*) { onLoginClick(); });
  on_click("Agree", [](Node*) { LoginCtrl::Instance().SetIsAgree(!LoginCtrl::Instance().IsAgree()); });
  // Both values are string literals, so the handlers may keep the bare pointer after Init has
  // returned.
  for (const char* document : {"Law", "Privacy"}) {
    on_click(document, [this, document](Node*) { onLink(document); });
    // Each document has two controls, such as Law and LawBtn. The std::string makes this a
    // comparison of text instead of pointers.
    on_click(document == std::string("Law") ? "LawBtn" : "PrivacyBtn",
             [this, document](Node*) { onLink(document); });
  }
  on_click("AgreeBtn", [this](Node*) { agreeToPrivacy(); });
  on_click("DisAgree", [](Node*) { host().Quit(); });
  // Consent can change through the Agree toggle, the privacy dialog or the popup; this brings each
  // change to the tick.
  LoginCtrl::Instance().OnAgree_Action = {this, &LoginGui::showAgreement};
  AddObserver(NotificationName::Login, {this, &LoginGui::onLogin});
}

// The privacy dialog comes once, when the server asks for it.
Task<> LoginGui::OnInitDataStart(Scope& opening) {
  bool ask = false;
  if (!SettingService::Instance->IsGuideComplete(GuideType::PrvacyPermit)) {
    auto record = co_await VersionService::Instance->GetServerVersion();
    // Without a record from the server the dialog stays hidden. The guide flag stays unset as
    // well, so the next opening asks again.
    ask = record && record->is_secret;
  }
  privacy->SetActive(ask);
  co_await BaseGui::OnInitDataStart(opening);
}

void LoginGui::OnAppearStart() {
  // handOver hides this node, so it has to be shown again when the screen comes back.
  ui->SetActive(true);
  showAgreement();
}

void LoginGui::showAgreement() { tick->SetActive(LoginCtrl::Instance().IsAgree()); }

void LoginGui::agreeToPrivacy() {
  SettingService::Instance->SetGuideComplete(GuideType::PrvacyPermit);
  LoginCtrl::Instance().SetIsAgree(true);
  privacy->SetActive(false);
}

// The name comes from a button or from an href in the popup's message, so those must read Law or
// Privacy; another name opens nothing.
void LoginGui::onLink(const std::string& name) {
  if (name == "Law") WebManager::Instance().OpenWebView(GeneralText::LawURL(), 0, 0);
  if (name == "Privacy") WebManager::Instance().OpenWebView(GeneralText::PrivacyURL(), 0, 0);
}

void LoginGui::onLoginClick() {
  if (LoginCtrl::Instance().IsAgree()) {
    loginByDevice();
    return;
  }
  TipManager::Instance->ShowNewPop1(
      {.message = "需同意<a href=Law><b><color=#295FFF>《用户协议》</color></b></a>和<a "
                  "href=Privacy><b><color=#295FFF>"
                  "《隐私政策》</color></b></a>",
       .title = GeneralText::PopTitle1,
       .ok = "同意",
       .okAction = {this,
                    [this] {
                      // Stored before the login starts, so that after a failed attempt the next
                      // tap goes straight to loginByDevice.
                      LoginCtrl::Instance().SetIsAgree(true);
                      loginByDevice();
                    }},
       .textAction = {this, &LoginGui::onLink}});
}

// The phone's own identity is the account. The busy indicator stays until the main screen opens or something
// failed.
Task<> LoginGui::loginByDevice() {
  if (busy_) co_return;  // a second tap while one is under way
  busy_.emplace(Args{0});
  LoginResult login =
      co_await UserService::Instance->LoginByCodeDevice(Utils::Encrypt(Utils::GetDeviceUid()));
  if (login) co_await UserInfoService::Instance->GetUserData();
  // onLogin returns early on a failure, so the hold is released here; after a success that is left
  // to onConnected.
  if (!login) busy_.reset();
  SendCommand(CtrlName::LoginCtrl, CmdName::Login, {LoginEvent{login.has_value(), LoginMethod::LoginByCode}});
}

void LoginGui::onLogin(const Args& args) {
  auto event = args.Get<LoginEvent>(0);
  // The notification is shared by all ways of logging in, so failures, OneLogin and events that
  // come while this screen is closed are sorted out here.
  if (!event.IsSuccess || event.Method == LoginMethod::OneLogin || !IsOpened) return;
  TipManager::Instance->Toast("登录成功!");
  // With ReDeSocket false or RePreMasterServer true no socket is opened, and the connection counts
  // as made.
  if (!Core::ReDeSocket || Core::RePreMasterServer) return onConnected(true);
  // Added before Connect, so that a result given during the call isn't missed.
  SocketHelper::Instance->ConnectAction.Add(this, &LoginGui::onConnected);
  SocketHelper::Instance->Connect();
}

void LoginGui::onConnected(bool connected) {
  // Taken off at the first result, so a later reconnect doesn't hand over again.
  SocketHelper::Instance->ConnectAction.Remove(this, &LoginGui::onConnected);
  busy_.reset();
  if (connected) handOver();
}

// The main screen comes up over this one, which closes when it's covered.
Task<> LoginGui::handOver() {
  ui->SetActive(false);
  co_await LoginHelper::Instance->LoginVaidMain();
}

}  // namespace citywalk
