#pragma once
#include "framework/base_component.hpp"

namespace citywalk {

// Brings the user interface up in the main scene: the main screen for who is logged in, else the login
// screen.
class UIStarter : public BaseComponent {
 public:
  inline static Ref<UIStarter> Instance;
  void SocketReLogin();  // checks the login again after a lost connection

  void OnCreate() override;
  void Loaded() override;

 private:
  Task<> start();
  void TokenValid();
  void OnConnectAction(bool connected);
  bool bTokenValidExe = false;
};

}  // namespace citywalk
