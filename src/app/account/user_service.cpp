#include "app/account/user_service.hpp"

#include "app/account/login_helper.hpp"
#include "app/account/user_info_service.hpp"
#include "app/channel/socket_helper.hpp"
#include "app/lines/choosing/line_on_map.hpp"
#include "app/rewards/coins/activity_manager.hpp"
#include "app/town/area/lbs_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "app/town/lines/unsent_reports.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/account.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"
#include "framework/text/general_text.hpp"
#include "framework/text/time_cycle.hpp"
#include "host/base/utf16.hpp"
#include "host/host.hpp"
#include "host/net/http.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
HOST_COMPONENT(UserService);

namespace {

struct DeviceLogin {
  std::string mobile;
  int source = 2;
};
BOOST_DESCRIBE_STRUCT(DeviceLogin, (), (mobile, source))
struct CodeLogin {
  std::string mobile, verify_code;
};
BOOST_DESCRIBE_STRUCT(CodeLogin, (), (mobile, verify_code))
struct ThirdLogin {
  std::string type, openid, access_token;
  explicit ThirdLogin(const ThirdIdentity& identity)
      : type(std::to_string(static_cast<int>(identity.Type))),
        openid(identity.OpenId),
        access_token(identity.AccessToken) {}
};
BOOST_DESCRIBE_STRUCT(ThirdLogin, (), (type, openid, access_token))
struct ThirdBind : ThirdLogin {
  std::string mobile, verify_code;
  ThirdBind(const ThirdIdentity& identity, std::string phone, std::string code)
      : ThirdLogin(identity), mobile(std::move(phone)), verify_code(std::move(code)) {}
};
BOOST_DESCRIBE_STRUCT(ThirdBind, (ThirdLogin), (mobile, verify_code))
struct PhoneNumber {
  std::string mobile;
};
BOOST_DESCRIBE_STRUCT(PhoneNumber, (), (mobile))

long long Now() { return TimeCycle::ConvertDateTimeToShortLong(host().Clock.Today()); }

}  // namespace

void UserService::Setup() {
  account().Token = [this] { return Token; };
  account().UserName = [this] { return UserName; };
  account().IsVisitor = [this](bool ask) { return IsVisitor(ask); };
  account().IsClient = [this] { return IsClient(); };
  account().IsReClient = [this] { return IsReClient(); };
  account().LogoutClearData = [this](auto& why) { LogoutClearData(why); };
}

void UserService::Loaded() {
  auto& settings = *SettingService::Instance;
  UserName = settings.UserName();
  Token = settings.Token();
  NewToken = settings.NewToken();
}

bool UserService::IsVisitor(bool isTip) {
  if (IsLogin()) return false;
  if (isTip)
    TipManager::Instance->ShowNewPop1({.message = "您尚未登录！是否跳转到登录界面？",
                                       .title = GeneralText::PopTitle1,
                                       .okAction = {this, &UserService::Logout}});
  return true;
}

bool UserService::TokenValid() const {
  auto& settings = *SettingService::Instance;
  if (settings.TokenTimeValid().empty()) return true;
  return atoll(settings.TokenTimeValid().c_str()) >= Now() - atoll(settings.LoginTime().c_str());
}

std::string UserService::GetMaskUsername() const {
  if (Utf16Length(UserName) < 11) return "";
  return std::string(Utf16Cut(UserName, 3)) + "****" + UserName.substr(Utf16Offset(UserName, 7));
}

Task<LoginResult> UserService::LoginByCodeDevice(std::string username) {
  return logIn("/sms/login", ToJson(DeviceLogin{username}), kFailed, "/qlyy/login");
}

Task<LoginResult> UserService::LoginByCode(std::string username, std::string code) {
  return logIn("/sms/login", ToJson(CodeLogin{username, code}));
}

Task<LoginResult> UserService::LoginByThirdToken(ThirdIdentity identity) {
  return logIn("/third/login", ToJson(ThirdLogin(identity)));
}

Task<LoginResult> UserService::LoginThirdBind(ThirdIdentity identity, std::string userName,
                                              std::string code) {
  return logIn("/third/login", ToJson(ThirdBind(identity, userName, code)), "手机绑定失败，请退出重新绑定！");
}

// At both APIs at once: a login at one alone counts for nothing, and what is wrong with both is told once.
Task<LoginResult> UserService::logIn(std::string path, std::string body, const char* failed,
                                     std::string newPath) {
  auto quietly = ask(path, body, false, {.Message = false, .Failed = ""});
  LoginResult fresh = LoginResultDto{};
  if (!Core::ReUseOldApi)
    fresh = co_await ask(newPath.empty() ? path : newPath, body, true, {.Failed = failed});
  if (!fresh) co_return std::nullopt;
  LoginResult old = co_await quietly;
  if (!old) old = co_await ask(path, body, false, {.Failed = failed});
  if (old) SetLoginInfo(*old, fresh->access_token);
  co_return old;
}

Task<std::optional<bool>> UserService::CheckThirdLogin(ThirdIdentity identity) {
  auto reply = co_await RestService::Instance->HttpPost<BoolDto>(
      "/third/check-bind", ToJson(ThirdLogin(identity)), {.Changes = false, .Failed = kFailed});
  if (!reply || !reply->status || !reply->data) co_return std::nullopt;
  co_return reply->data->result;
}

Task<bool> UserService::RequestVerificationCode(std::string phoneNumber) {
  return RestService::Instance->Posted("/sms/verify-code/", ToJson(PhoneNumber{phoneNumber}));
}

Task<LoginResult> UserService::ask(std::string path, std::string body, bool is_new, RestOptions options) {
  options.New = is_new;
  auto reply = co_await RestService::Instance->HttpPost<LoginResultDto>(path, body, options);
  if (!reply || !reply->status || !reply->data) co_return std::nullopt;
  constexpr size_t kLongest = 2000;  // every request carries it, and servers refuse long headers
  const std::string& token = reply->data->access_token;
  if (token.empty() || token.size() > kLongest) co_return std::nullopt;
  co_return reply->data;
}

void UserService::SetLoginInfo(const LoginResultDto& login, const std::string& newToken) {
  Token = login.access_token;
  NewToken = newToken;
  UserName = login.mobile;
  LoginTimes = login.login_times;
  LoginNow = true;
  RestService::Instance->SetTokens(Token, NewToken);
  auto& settings = *SettingService::Instance;
  settings.SetUserName(UserName);
  settings.SetToken(Token);
  settings.SetNewToken(NewToken);
  settings.SetTokenTimeValid(std::to_string(login.expires_in));
  settings.SetLoginTime(std::to_string(Now()));
  settings.SetChooseUserLineId(0);
}

// Nothing of the last user stays for the next one.
void UserService::ClearLoginInfo() {
  Token.clear();
  NewToken.clear();
  RestService::Instance->SetTokens("", "");
  host().Http.ClearCookies();
  UserInfoService::Instance->Clear();
  ActivityManager::Instance().Clear();
  auto& settings = *SettingService::Instance;
  settings.SetToken("");
  settings.SetNewToken("");
  settings.SetNoviceShareTimes(0);
  settings.ShowSampleLine(std::nullopt);
  LBSService::Instance->EndSample();
  LBSService::Instance->SetCurrCityCode(nullptr);
  LBSService::Instance->SetCurrCityScenic(nullptr);
  LBSService::Instance->ScenicsList.reset();
  CloseLineAndRoom();
  auto& lines = *LineService::Instance;
  lines.roomUserLineId = 0;
  lines.RoomIsKnown = false;
  lines.ForgetKnown();
  settings.ClearInitInteractiveMode();
}

void UserService::LogoutClearData(const std::string& why) {
  ClearLoginInfo();
  SocketHelper::Instance->Close();  // it was opened for this login, and has told friends of its end
  Core::Instance->SendCommand(CtrlName::LoginCtrl, CmdName::Logout);
  LoginHelper::Instance->LoginReopen(why);
  GuiManager::Instance->SetUIBGBackActive(false);
}

// Whether the server let the user go; none when it didn't answer, or the login has ended otherwise. A user
// that it knows no more is gone: the answer may have been lost.
Task<std::optional<bool>> UserService::leave(std::string path) {
  BusyHold busy({0});
  std::string login = Token;
  auto reply = co_await RestService::Instance->HttpGet<JsonValue>(path, {.Changes = true, .Repeats = true});
  if (!reply || login != Token) co_return std::nullopt;
  co_return reply->status || reply->code == static_cast<int>(HttpCode::OffOnline);
}

// A refused logout leaves the user logged in.
Task<> UserService::Logout() {
  if (IsLogin()) {
    auto out = co_await leave("/user/logout");
    if (!out.value_or(false)) co_return;
  }
  LogoutClearData();
}

Task<> UserService::DeleteAccount() {
  if (IsLogin()) {
    auto deleted = co_await leave("/user/cancellation");
    if (deleted == false) TipManager::Instance->Toast("无法注销，存在未使用项目");
    if (!deleted.value_or(false)) co_return;
    UnsentReports::Forget();
    LineService::Instance->ForgetWalk();
    SettingService::Instance->ForgetUser();
    UserName.clear();
    TipManager::Instance->Toast("注销成功");
  }
  LogoutClearData();
}

Task<bool> UserService::answers(bool message) {
  auto answer = co_await RestService::Instance->HttpGet<JsonValue>("/check-connect", {.Message = message});
  co_return answer && answer->status;
}

}  // namespace citywalk
