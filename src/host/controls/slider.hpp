#pragma once
#include "host/base/event.hpp"
#include "host/data/fields.hpp"
#include "host/input/pointer.hpp"

namespace citywalk {

// A value from 0 to 1 along a bar, left to right. Others may hand their drags on to it.
class Slider : public Component, public PointerHandler, public DragHandler {
 public:
  bool interactable = true;

  float Value() const { return value; }
  void SetValue(float value);  // fires the event when it differs
  void SetValueSilently(float value);
  Event<float> onValueChanged;

  void OnPointerDown(const PointerEvent& event) override { OnDrag(event); }
  void OnDrag(const PointerEvent& event) override;
  void OnCreate() override { show(); }

 private:
  void show();

  float value = 0;
  Ref<Node> fill, handle;  // both lie in the bar or in something of its size
  FIELDS(Slider, Component, interactable, value, fill, handle)
};

}  // namespace citywalk
