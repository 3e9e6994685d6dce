#pragma once
#include "app/account/user_service.hpp"
#include "framework/device/share_manager.hpp"
#include "framework/screens/base_component.hpp"
#include "host/data/fields.hpp"

namespace citywalk {

// Logs in with a social app. An identity that the server doesn't know yet is bound to a phone first.
class ThirdLoginGui : public BaseComponent {
 public:
  void Loaded() override;

 private:
  void logIn(ThirdLoginType type, ShareManager::App app);
  void onFail() const;
  Task<> LoginSuccess(ThirdIdentity identity);

  Ref<Node> loginWX, loginQQ, loginApple, loginPanel;
  FIELDS(ThirdLoginGui, BaseComponent, loginWX, loginQQ, loginApple, loginPanel)
  ThirdLoginType thirdLoginType_ = ThirdLoginType::WeChat;  // of the latest attempt
};

}  // namespace citywalk
