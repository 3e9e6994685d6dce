#include "ui/input/qt_pinch.hpp"

#include "host/host.hpp"

namespace citywalk {

HOST_COMPONENT(QtPinch);

void QtPinch::OnCreate() {
  Input& input = host().Input;
  input.Pinched.Add(this, &QtPinch::pinch);
  input.PinchEnded.Add(this, [this] { OnPinchEnd(); });
  input.TwistEnded.Add(this, [this] { OnTwistEnd(); });
}

void QtPinch::pinch(const PinchEvent& event) {
  for (glm::vec2 finger : event.Fingers) {
    Node* under = host().Input.NodeAt(finger);
    if (!under || !under->IsBelow(node())) return;
  }
  onScaleChange(event);
}

}  // namespace citywalk
