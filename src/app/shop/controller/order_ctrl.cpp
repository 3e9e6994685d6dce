#include "app/shop/controller/order_ctrl.hpp"

#include "framework/kernel/bus_names.hpp"

namespace citywalk {
HOST_COMPONENT(OrderCtrl);

AnyValue OrderCtrl::ExecuteCommand(const std::string& command, const Args&) {
  if (command == CmdName::RefreshOrder) {
    PostNotification(NotificationName::RefreshOrder);
    PostNotification(NotificationName::RefreshOrderDetail);  // for an order's own page, once there is one
  }
  return {};
}

}  // namespace citywalk
