#include "app/rewards/mail/email_ctrl.hpp"

#include "app/channel/socket_helper.hpp"
#include "app/common/common_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"

namespace citywalk {
HOST_COMPONENT(EmailCtrl);

AnyValue EmailCtrl::ExecuteCommand(const std::string& command, const Args& args) {
  if (command == CmdName::Email_UnReadRedPoint) PostNotification(NotificationName::HaveUnReadMail, args);
  return {};
}

Task<bool> EmailCtrl::GetEmailAwards(std::string emailId) {
  auto& common = *CommonService::Instance;
  bool all = emailId.empty();
  bool granted = co_await (all ? common.GetAllAward() : common.GetAwards(emailId));
  if (granted && all && SocketHelper::Instance) SocketHelper::Instance->UnReadMailNum = 0;
  Core::Instance->SendCommand(CtrlName::AwardCtrl, CmdName::Award_Refresh);  // only the answer may be lost
  tellUnread();
  co_return granted;
}

// Whoever claims may have left the mailbox by now.
Task<> EmailCtrl::tellUnread() {
  PostNotification(NotificationName::HaveUnReadMail, {co_await CommonService::Instance->HaveUnReadEmail()});
}

}  // namespace citywalk
