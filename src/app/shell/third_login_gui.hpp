#pragma once
#include "app/shell/user_service.hpp"
#include "framework/base_component.hpp"
#include "framework/share_manager.hpp"
#include "host/fields.hpp"

namespace citywalk {

// Logs in with a social app. An identity that the server doesn't know yet is bound to a phone first.
class ThirdLoginGui : public BaseComponent {
 public:
  void Loaded() override;

 private:
  void logIn(ThirdLoginType type, ShareManager::App app);
  void onFail() const;
  Task<> LoginSuccess(ThirdIdentity identity);

  Ref<citywalk::Node> loginWX, loginQQ, loginApple, loginPanel;
  FIELDS(ThirdLoginGui, BaseComponent, loginWX, loginQQ, loginApple, loginPanel)
  ThirdLoginType thirdLoginType = ThirdLoginType::WeChat;  // of the latest attempt
};

}  // namespace citywalk
