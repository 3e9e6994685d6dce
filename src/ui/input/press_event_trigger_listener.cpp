#include "ui/input/press_event_trigger_listener.hpp"

#include "host/host.hpp"

namespace citywalk {

HOST_COMPONENT(PressEventTriggerListener);

void PressEventTriggerListener::resetTime() { m_firstTime.reset(); }

void PressEventTriggerListener::OnPointerDown(const PointerEvent& event) {
  lastTime = host().Clock.Now();
  isPress = true;
  if (!m_firstTime) m_firstTime = host().Clock.Today();
  EventTrigger::OnPointerDown(event);
}

void PressEventTriggerListener::OnUpdate() {
  if (!isPress || host().Clock.Now() - lastTime <= 2) return;
  isPress = false;
  OnPressCallback(&node());
}

// The first press counts until a quick one was told or the pointer has left.
void PressEventTriggerListener::OnPointerUp(const PointerEvent& event) {
  Ref<PressEventTriggerListener> self = this;
  EventTrigger::OnPointerUp(event);
  if (!self || !m_firstTime || host().Clock.Today() - *m_firstTime > std::chrono::milliseconds(600)) return;
  resetTime();
  OnPointPressCallback(&node());
}

void PressEventTriggerListener::OnPointerExit(const PointerEvent& event) {
  resetTime();
  isPress = false;
  EventTrigger::OnPointerExit(event);
}

}  // namespace citywalk
