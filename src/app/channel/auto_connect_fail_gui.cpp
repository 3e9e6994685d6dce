#include "app/channel/auto_connect_fail_gui.hpp"

#include "framework/screens/event_trigger_listener.hpp"
#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(AutoConnectFailGui);

void AutoConnectFailGui::Loaded() {
  EventTriggerListener::Get(*okBtn).OnClick.Add(this, [](citywalk::Node*) { host().Quit(); });
}

}  // namespace citywalk
