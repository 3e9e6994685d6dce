#include "app/rewards/favourites/collection_ctrl.hpp"

#include "framework/kernel/bus_names.hpp"

namespace citywalk {
HOST_COMPONENT(CollectionCtrl);

AnyValue CollectionCtrl::ExecuteCommand(const std::string& command, const Args&) {
  if (command == CmdName::RefreshCollectionList) PostNotification(NotificationName::Collection_RefreshList);
  return {};
}

}  // namespace citywalk
