#pragma once
#include "host/base/event.hpp"
#include "host/data/fields.hpp"
#include "host/input/pointer.hpp"

namespace citywalk {

// Shows which part of a content is seen, and moves it.
class ScrollBar : public Component, public PointerHandler, public DragHandler {
 public:
  Ref<Node> handle;
  bool vertical = true;
  float value = 1, size = 1;  // both 0 to 1; of a vertical bar 1 is the upper end
  FIELDS(ScrollBar, Component, handle, vertical)

  void Show(float value, float size);
  Event<float> onValueChanged;  // by the finger

  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;

 private:
  float shareAt(const PointerEvent& event) const;
  float grip_ = 0;  // where the finger holds the handle
};

}  // namespace citywalk
