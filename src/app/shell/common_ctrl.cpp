/*
 * Looks a command up in a fixed table and posts the notification paired with it, passing the
 * arguments on unchanged.
 */
#include "app/shell/common_ctrl.hpp"

#include "framework/bus_names.hpp"

namespace citywalk {
HOST_COMPONENT(CommonCtrl);

AnyValue CommonCtrl::ExecuteCommand(const std::string& command, const Args& args) {
  static const std::map<std::string, const char*> relayed = {
      {CmdName::CheckNet, NotificationName::CheckNet},
      {CmdName::SetTouchEnable, NotificationName::SetTouchEnableEvent},
      {CmdName::SelfGuidedTour_ChangeCity, NotificationName::SelfGuidedTour_ChangeCity},
  };
  // A command outside the table posts nothing; the caller gets the same empty value either way.
  if (auto found = relayed.find(command); found != relayed.end()) PostNotification(found->second, args);
  return {};
}

}  // namespace citywalk
