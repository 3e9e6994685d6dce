#pragma once
#include "host/base/event.hpp"
#include "host/controls/slider.hpp"
#include "host/input/event_trigger.hpp"

namespace citywalk {

// For something that lies on a slider: hands its drags on to it.
class DragSliderEventListener : public EventTrigger {
 public:
  static DragSliderEventListener& Get(Node& node);

  Event<Node*> OnClick, OnClickDown;
  Callback<const PointerEvent&> OnDragCallback, OnBeginDragCallback, OnEndDragCallback;
  Ref<Slider> slider;
  bool IsDragging = false;
  FIELDS(DragSliderEventListener, EventTrigger, slider)

  void OnPointerClick(const PointerEvent& event) override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnEnable() override;
  void OnStart() override;
};

}  // namespace citywalk
