#include "app/main/main_ctrl.hpp"

#include "framework/kernel/bus_names.hpp"

namespace citywalk {
HOST_COMPONENT(MainCtrl);

AnyValue MainCtrl::ExecuteCommand(const std::string& command, const Args& args) {
  if (command == CmdName::Main_ReadyToRefreshSearch) ReadyToRefresh = true;
  return ControllerBase::ExecuteCommand(command, args);
}

}  // namespace citywalk
