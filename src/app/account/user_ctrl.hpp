#pragma once
#include "app/account/user_info_service.hpp"
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

enum class RefreshUserInfoType { None, All, NickName, Grade, Head, Signature, SignatureWaste };

// What a screen wants to show anew, or has just changed on the server.
struct RefreshUserInfo {
  RefreshUserInfoType type = RefreshUserInfoType::All;
  std::optional<std::string> obj;  // the new value
};

// Hands the profile to all screens that show it. A change is seen at once, without asking the server again.
class UserCtrl : public ControllerBase {
 public:
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;

 private:
  Task<> refresh(RefreshUserInfo wanted);
};

}  // namespace citywalk
