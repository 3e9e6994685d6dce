#include "app/mine/set_nick_name_gui.hpp"

#include "app/account/user_ctrl.hpp"
#include "app/account/user_info_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/filter_help.hpp"

namespace citywalk {
HOST_COMPONENT(SetNickNameGui);

namespace {
constexpr const char* kTooLong = "昵称不能超过12个字符";
}

void SetNickNameGui::Init() {
  BaseGui::Init();
  inputfield->onValueChanged.Add(this, [](const std::string& name) {
    if (!FilterHelp::TextCount12(name)) TipManager::Instance->Toast(kTooLong);
  });
  OnClick("SetGuide", {this, [this] {
                         setGuide->SetActive(false);
                         frame->SetActive(true);
                       }});
  OnClick("SetName", {this, &SetNickNameGui::setName});
  OnClick("Close", {this, [this] { GuiManager::Instance->Close(this); }});
}

Task<> SetNickNameGui::OnInitDataStart(Scope& opening) {
  setGuide->SetActive(true);
  frame->SetActive(false);
  inputfield->SetTextSilently("");
  co_await BaseGui::OnInitDataStart(opening);
}

// Refused, the name can be corrected.
Task<> SetNickNameGui::setName() {
  std::string name(FilterHelp::Trimmed(inputfield->Text()));
  TipManager& tips = *TipManager::Instance;
  if (FilterHelp::Instance->OnValueChanged(name)) co_return tips.Toast("昵称不能包含敏感词汇");
  if (!FilterHelp::TextCount12(name)) co_return tips.Toast(kTooLong);
  if (name.empty()) co_return tips.Toast("昵称不能为空");
  if (!co_await UserInfoService::Instance->SetUserInfoNickname(name)) co_return;
  SendCommand(CtrlName::UserCtrl, CmdName::RefreshUserInfo,
              {RefreshUserInfo{RefreshUserInfoType::NickName, name}});
  GuiManager::Instance->Close(this);
}

}  // namespace citywalk
