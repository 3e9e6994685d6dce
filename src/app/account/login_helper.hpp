#pragma once
#include "app/account/login_gui.hpp"

namespace citywalk {

// Loads the login screen, shows it when nobody is logged in, and brings it back after a logout.
class LoginHelper : public Component {
 public:
  inline static Ref<LoginHelper> Instance;
  inline static Ref<LoginGui> gloginGui;

  Task<> Login();          // loads it only
  void Show();             // on its layer
  Task<> LoginVaidMain();  // on to the main screen
  Task<> LoginReopen(std::string why);
  static Task<> AskAhead();  // for what the main screen will need, while the channel opens

  void OnCreate() override { Instance = this; }
};

}  // namespace citywalk
