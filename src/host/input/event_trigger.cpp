#include "host/input/event_trigger.hpp"

#include "host/stage/operations.hpp"

namespace citywalk {

HOST_COMPONENT(EventTrigger);

void EventTrigger::run(TriggerEvent event) {
  if (entries.empty()) return;
  Ref<EventTrigger> self = this;
  for (size_t i = 0; self && i < entries.size(); ++i)
    if (TriggerEntry entry = entries[i]; entry.event == event)
      CallOperation(entry.node ? *entry.node : node(), entry.calls);
}

}  // namespace citywalk
