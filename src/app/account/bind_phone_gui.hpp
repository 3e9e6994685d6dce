#pragma once
#include "app/account/get_code_btn.hpp"
#include "app/account/user_service.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/input_field.hpp"

namespace citywalk {

// Binds a social identity to a phone number, which a code by text message proves, and logs in.
class BindPhoneGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;
  void OnUpdate() override;

 private:
  Task<> bind();
  void onLogin(const Args& event);

  Ref<InputField> inputNumber, inputCode;
  Ref<GetCodeBtn> getCodeBtn;
  Ref<QtButton> qtButton;
  FIELDS(BindPhoneGui, BaseGui, inputNumber, inputCode, getCodeBtn, qtButton)
  ThirdIdentity identity_;
  bool isEnable_ = true;
};

}  // namespace citywalk
