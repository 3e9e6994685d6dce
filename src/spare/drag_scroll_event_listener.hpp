#pragma once
#include "framework/screens/event_trigger_listener.hpp"

namespace citywalk {

// For a node on a scroll area that reports its own drags and hands them on.
class DragScrollEventListener : public EventTriggerListener {
 public:
  static DragScrollEventListener& Get(Node& node);

  Callback<const PointerEvent&> OnDragCallback, OnBeginDragCallback, OnEndDragCallback;
  Ref<ScrollArea> draggablePanel;  // what older layouts call ScrollRect
  FIELDS(DragScrollEventListener, EventTriggerListener, draggablePanel)

  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnEnable() override;
};

}  // namespace citywalk
