#pragma once
#include "framework/kernel/args.hpp"
#include "host/base/clock.hpp"
#include "host/base/event.hpp"
#include "host/controls/scroll_area.hpp"
#include "host/input/event_trigger.hpp"

namespace citywalk {

// The click listener of every control. It takes at most one click in a calendar second, none that ends a
// drag, and hands drags on to the scroll area around it.
//
//   EventTriggerListener::Get(*closeButton).OnClick.Add(this, &MyGui::Close);
class EventTriggerListener : public EventTrigger {
 public:
  static EventTriggerListener& Get(Node& node);

  Event<Node*> OnClick, OnClickDown;
  Callback<Node*> OnClickCallback;  // after OnClick
  Ref<ScrollArea> ScrollRect;
  bool IsDragging = false;
  bool IsDelay = true;  // off: no click is ever raised

  // For the caller's own use
  Args objects;
  void SetObjects(Args args) { objects = std::move(args); }

  FIELDS(EventTriggerListener, EventTrigger, ScrollRect, IsDelay)

  void OnPointerClick(const PointerEvent& event) override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnPause(bool) override { IsDragging = false; }

 private:
  static constexpr int CLICK_TIMES = 3;  // taps swallowed in a row before the visitor is told
  Clock::Date clickTime_ = now();
  int clickNums_ = 0;
  static Clock::Date now();
  bool pageLeaves() const;
};

}  // namespace citywalk
