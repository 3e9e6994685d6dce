#pragma once
#include "app/shell/login_ctrl.hpp"
#include "app/shell/login_effect_gui.hpp"
#include "app/shell/login_prvacy_policy_view.hpp"
#include "framework/base_gui.hpp"

namespace citywalk {

// The login screen. Whichever way the visitor logs in, it connects them and hands over to the main screen.
class LoginGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearStart() override;
  void OnDisappearEnd() override;

 private:
  Task<> loginByDevice();
  void onLogin(const Args& args);
  void onConnected(bool connected);
  Task<> handOver();

  Ref<Node> ui;
  Ref<LoginEffectGui> effect;
  Ref<LoginPrvacyPolicyView> privacy;
  FIELDS(LoginGui, BaseGui, ui, effect, privacy)
  std::optional<BusyHold> busy_;  // from the tap until the main screen opens or something failed
};

}  // namespace citywalk
