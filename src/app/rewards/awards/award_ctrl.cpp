#include "app/rewards/awards/award_ctrl.hpp"

#include "app/common/common_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"

namespace citywalk {
HOST_COMPONENT(AwardCtrl);

AnyValue AwardCtrl::ExecuteCommand(const std::string& command, const Args& args) {
  if (command == CmdName::Award_Refresh) PostNotification(NotificationName::Award_Refresh, args);
  if (command == CmdName::Award_Use) useAward(args);
  return {};
}

// A voucher can have been used although the answer got lost: what is shown comes from the server either way.
Task<> AwardCtrl::useAward(Args args) {
  BusyHold busy({0});  // nobody uses it twice
  if (co_await CommonService::Instance->UseAward(args.Get<int>(0))) TipManager::Instance->Toast("兑换成功");
  PostNotification(NotificationName::Award_Refresh, args);
}

}  // namespace citywalk
