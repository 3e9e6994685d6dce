#pragma once
#include "host/input/input.hpp"

namespace citywalk {

// Hands on the pinches whose fingers are both on its own node or in it.
class QtPinch : public Component {
 public:
  Event<const PinchEvent&> onScaleChange;
  Callback<> OnPinchEnd, OnTwistEnd;  // of any pinch
  FIELDS(QtPinch, Component)

  void OnCreate() override;

 private:
  void pinch(const PinchEvent& event);
};

}  // namespace citywalk
