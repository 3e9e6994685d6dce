#include "app/account/bind_phone_gui.hpp"

#include "app/account/login_ctrl.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/utils/utils.hpp"
#include "host/base/utf16.hpp"
#include "ui/input/on_enter.hpp"

namespace citywalk {
HOST_COMPONENT(BindPhoneGui);

void BindPhoneGui::Init() {
  BaseGui::Init();
  OnClick("QtButton", {this, &BindPhoneGui::bind});
  inputNumber->onValueChanged.Add(this, [this](const std::string& text) { getCodeBtn->InitData(text); });
  OnEnter(*inputCode, {this, &BindPhoneGui::bind});
  AddObserver(NotificationName::Login, {this, &BindPhoneGui::onLogin});
}

void BindPhoneGui::SetArgs() {
  identity_ = args.Get<ThirdIdentity>(0);
  isEnable_ = true;
  inputCode->SetText("");
}

void BindPhoneGui::OnUpdate() {
  constexpr int kCodeLength = 6;
  qtButton->IsActive =
      isEnable_ && Utils::IsMobilePhone(inputNumber->Text()) && Utf16Length(inputCode->Text()) >= kCodeLength;
}

Task<> BindPhoneGui::bind() {
  if (inputNumber->Text().empty() || inputCode->Text().empty()) {
    TipManager::Instance->Toast("手机号或者验证码不能为空");
    co_return;
  }
  if (!Utils::IsMobilePhone(inputNumber->Text())) {
    TipManager::Instance->Toast("手机号码规范不符合");
    co_return;
  }
  if (!std::exchange(isEnable_, false)) co_return;  // one is under way
  BusyHold busy({0});
  LoginResult login =
      co_await UserService::Instance->LoginThirdBind(identity_, inputNumber->Text(), inputCode->Text());
  LoginCtrl::Instance().EndLogin(login, LoginMethod::LoginByThird);
  isEnable_ = true;
}

void BindPhoneGui::onLogin(const Args& event) {
  if (!IsOpened || !event.Get<LoginEvent>(0).IsSuccess) return;
  TipManager::Instance->Toast("绑定成功!");
  GuiManager::Instance->Close(this);
}

}  // namespace citywalk
