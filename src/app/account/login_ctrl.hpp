#pragma once
#include "app/account/user_service.hpp"
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

enum class LoginMethod { None, LoginByPassword, LoginByCode, LoginByThird, OneLogin };

struct LoginEvent {
  bool IsSuccess = false;
  LoginMethod Method = LoginMethod::None;
};

struct LoginAgreeEvent {
  bool IsAgree = false;
};

// Every login road tells its result here. Keeps the consent to the agreement for the run.
class LoginCtrl : public ControllerBase {
 public:
  static LoginCtrl& Instance();

  bool IsAgree() const { return isAgree_; }
  void SetIsAgree(bool agree);
  Callback<> OnAgree_Action;
  void AfterConsent(Callback<> next);  // at once, else when the visitor has agreed; not when they refuse
  void OpenDocument(const std::string& link);  // "Law" or "Privacy"
  // The end of every road: tells everybody how it went.
  void EndLogin(const LoginResult& login, LoginMethod method);

  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;

 private:
  bool isAgree_ = false;
};

}  // namespace citywalk
