#pragma once
#include "host/base/clock.hpp"
#include "host/base/event.hpp"
#include "host/input/event_trigger.hpp"

namespace citywalk {

// Tells a long press (2 s) from a quick one (0.6 s at the most).
class PressEventTriggerListener : public EventTrigger {
 public:
  static PressEventTriggerListener& Get(Node& node) { return node.GetOrAdd<PressEventTriggerListener>(); }

  Callback<Node*> OnPressCallback;       // long
  Callback<Node*> OnPointPressCallback;  // quick
  FIELDS(PressEventTriggerListener, EventTrigger)

  void resetTime();

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnPointerExit(const PointerEvent& event) override;
  void OnUpdate() override;

 private:
  bool isPress_ = false;
  double lastTime_ = 0;  // by the app's clock
  std::optional<Clock::Date> m_firstTime_;
};

}  // namespace citywalk
