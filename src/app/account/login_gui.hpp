#pragma once
#include "app/account/get_code_btn.hpp"
#include "app/account/login_account.hpp"
#include "app/account/login_ctrl.hpp"
#include "app/account/login_effect_gui.hpp"
#include "app/account/login_prvacy_policy_view.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/input_field.hpp"
#include "ui/choices/code_numbers.hpp"

namespace citywalk {

// The login screen. Whichever way the visitor logs in, it connects them and hands over to the main screen.
// Its layout hides the fields for a phone number and its code: the phone's own identity logs in without them.
class LoginGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;  // a phone number, if there is one
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearStart() override;
  void OnDisappearEnd() override;

 private:
  void showNumberView();
  Task<> loginByDevice();
  void onLogin(const Args& args);
  void onConnected(bool connected);
  Task<> handOver();

  Ref<Node> ui;
  Ref<LoginEffectGui> effect;
  Ref<LoginPrvacyPolicyView> privacyView;
  Ref<InputField> inputNumber, inputCode;
  Ref<CodeNumbers> code;
  Ref<GetCodeBtn> getCodeBtn;
  Ref<Node> closeBtn, visitLoginBtnGo;
  FIELDS(LoginGui, BaseGui, ui, effect, privacyView, inputNumber, inputCode, code, getCodeBtn, closeBtn,
         visitLoginBtnGo)
  LoginAccountForAndroid loginAccount_;
  std::optional<BusyHold> busy_;  // from the tap until the main screen opens or something failed
};

}  // namespace citywalk
