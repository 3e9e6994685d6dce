#pragma once
#include "app/shell/login_ctrl.hpp"
#include "framework/base_gui.hpp"

namespace citywalk {

// The login screen: consent to the two documents, then one button that logs this phone in.
class LoginGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearStart() override;

 private:
  void onLoginClick();
  Task<> loginByDevice();
  void onLogin(const Args& args);
  void onConnected(bool connected);
  Task<> handOver();
  void onLink(const std::string& name);
  void showAgreement();
  void agreeToPrivacy();

  Ref<Node> ui, tick, privacy;
  FIELDS(LoginGui, BaseGui, ui, tick, privacy)
  std::optional<BusyHold> busy_;
};

}  // namespace citywalk
