#include "app/account/user_ctrl.hpp"

#include "framework/kernel/bus_names.hpp"

namespace citywalk {
HOST_COMPONENT(UserCtrl);

AnyValue UserCtrl::ExecuteCommand(const std::string& command, const Args& args) {
  if (command == CmdName::RefreshUserInfo) refresh(args.Get<RefreshUserInfo>(0));
  return {};
}

Task<> UserCtrl::refresh(RefreshUserInfo wanted) {
  using enum RefreshUserInfoType;
  SharedUser userData = UserInfoService::Instance->mUserInfo;
  if (!userData || wanted.type == All || !wanted.obj)
    userData = co_await UserInfoService::Instance->GetUserData();
  if (!userData) co_return;
  if (wanted.obj) {
    if (wanted.type == NickName) userData->nickname = *wanted.obj;
    if (wanted.type == Signature) userData->signature = *wanted.obj;
    if (wanted.type == Head) userData->headimg = *wanted.obj;
  }
  PostNotification(NotificationName::RefreshUserInfo, {userData});
}

}  // namespace citywalk
