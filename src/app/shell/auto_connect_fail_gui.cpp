/*
 * Leaves the visitor one way on from a failed connection: the OK button quits the app.
 */
#include "app/shell/auto_connect_fail_gui.hpp"

#include "host/host.hpp"
#include "ui/event_trigger_listener.hpp"

namespace citywalk {
HOST_COMPONENT(AutoConnectFailGui);

void AutoConnectFailGui::Loaded() {
  EventTriggerListener::Get(*okBtn).OnClick.Add(this, [](citywalk::Node*) { host().Quit(); });
}

}  // namespace citywalk
