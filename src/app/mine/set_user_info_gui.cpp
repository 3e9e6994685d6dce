#include "app/mine/set_user_info_gui.hpp"

#include "app/account/user_ctrl.hpp"
#include "app/account/user_service.hpp"
#include "app/mine/set_header_gui.hpp"
#include "framework/feedback/http_busyness.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/filter_help.hpp"
#include "host/base/utf16.hpp"

namespace citywalk {
HOST_COMPONENT(SetUserInfoGui);

namespace {

constexpr int kChangeNickname = 1;  // among the things that cost coins
constexpr const char* kTooLong = "昵称不能超过12个字符";

}  // namespace

void SetUserInfoGui::Init() {
  BaseGui::Init();
  OnClick("UserIconBG", [] { GuiManager::Instance->Open<SetHeaderGui>(); });
  OnClick("NameBtn", {this, [this] { edit(true); }});
  OnClick("NicknameClose", {this, [this] { edit(false); }});
  OnClick("NicknameBtn", {this, &SetUserInfoGui::setNickname});
  OnClick("SetUserInfoBtn", {this, &SetUserInfoGui::save});
  nicknameInputField->onValueChanged.Add(this, &SetUserInfoGui::checkLength);
  AddObserver(NotificationName::RefreshUserInfo, {this, &SetUserInfoGui::refreshUserInfo});
}

Task<> SetUserInfoGui::OnInitDataStart(Scope& opening) {
  edit(false);
  signature->SetText(signature_);                           // what wasn't saved last time is gone
  refreshUserInfo({UserInfoService::Instance->mUserInfo});  // in case nobody tells it anew
  SendCommand(CtrlName::UserCtrl, CmdName::RefreshUserInfo, {RefreshUserInfo{RefreshUserInfoType::None}});
  if (spendGrade_ == 0) showPrice();
  co_await BaseGui::OnInitDataStart(opening);
}

Task<> SetUserInfoGui::showPrice() {
  spendGrade_ = co_await UserService::Instance->SpendGoldFunction(kChangeNickname);
  if (spendGrade_ > 0) grade->SetText(std::to_string(spendGrade_));
}

void SetUserInfoGui::refreshUserInfo(const Args& args) {
  auto user = args.Get<SharedUser>(0);
  if (!user) return;
  nickname->SetText(user->nickname);
  if (signature->Text() == signature_) signature->SetText(user->signature);  // else it is being edited
  signature_ = user->signature;
  head_.End();
  UserInfoService::Instance->DrawHeadImg(head_, user->headimg, userIcon);
}

// Nickname

void SetUserInfoGui::edit(bool editing) {
  nicknameInputField->SetTextSilently(nickname->Text());
  nicknameFrame->SetActive(editing);
  if (editing) nicknameInputField->Focus();
}

void SetUserInfoGui::checkLength(const std::string& name) {
  if (!FilterHelp::TextCount12(name)) TipManager::Instance->Toast(kTooLong);
}

// Refused, the name can be corrected. The answer alone may have got lost, so the profile is asked for before
// and after: nobody pays twice, and it may have cost coins.
Task<> SetUserInfoGui::setNickname() {
  std::string name(FilterHelp::Trimmed(nicknameInputField->Text()));
  if (name.empty()) co_return TipManager::Instance->Toast("昵称不能为空");
  if (name == nickname->Text()) co_return edit(false);  // nobody pays for the name they have
  if (!FilterHelp::TextCount12(name)) co_return TipManager::Instance->Toast(kTooLong);
  if (FilterHelp::Instance->OnValueChanged(name))
    co_return TipManager::Instance->Toast("昵称不能包含敏感词汇");
  BusyHold busy({1});
  SharedUser user = co_await UserInfoService::Instance->GetUserData();
  bool changed =
      (user && user->nickname == name) || co_await UserInfoService::Instance->SetUserInfoNickname(name);
  if (changed)
    SendCommand(CtrlName::UserCtrl, CmdName::RefreshUserInfo,
                {RefreshUserInfo{RefreshUserInfoType::NickName, name}});
  SendCommand(CtrlName::UserCtrl, CmdName::RefreshUserInfo, {RefreshUserInfo{}});
  if (changed) edit(false);
}

// Signature

Task<> SetUserInfoGui::save() {
  std::string text(FilterHelp::Trimmed(signature->Text()));
  if (FilterHelp::Instance->OnValueChanged(text))
    co_return TipManager::Instance->Toast("个性签名不能包含敏感词汇");
  if (Utf16Length(text) > 30) co_return TipManager::Instance->Toast("个性签名不能超过30字符");
  if (text != signature_) {
    if (!co_await UserInfoService::Instance->SetUserInfoSignature(text))
      co_return SendCommand(CtrlName::UserCtrl, CmdName::RefreshUserInfo, {RefreshUserInfo{}});
    SendCommand(CtrlName::UserCtrl, CmdName::RefreshUserInfo,
                {RefreshUserInfo{RefreshUserInfoType::Signature, text}});
  }
  GuiManager::Instance->Close(this);
}

}  // namespace citywalk
