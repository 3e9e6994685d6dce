#include "host/input/input.hpp"

namespace citywalk {
namespace {

constexpr float kPinchStart = 8;                  // units that the distance must change by
constexpr float kTwistStart = 0.1f;               // radians
constexpr float kNotch = 100;                     // what a notch of the wheel is worth
constexpr float kShare = 0.3f, kSmallest = 0.5f;  // of it in each frame

float AngleOf(glm::vec2 line) { return std::atan2(line.y, line.x); }

}  // namespace

void Input::followPair() {
  if (fingers_.size() < 2) return endPair();
  glm::vec2 first = pointers_.at(fingers_[0]).Event.Position,
            second = pointers_.at(fingers_[1]).Event.Position;
  float distance = glm::distance(first, second);
  if (!pair_.Held) {
    pair_ = {.Held = true,
             .First = first,
             .Second = second,
             .Distance = distance,
             .Angle = AngleOf(second - first)};
    return;
  }
  float change = distance - glm::distance(pair_.First, pair_.Second);
  pair_.First = first;
  pair_.Second = second;
  pair_.Pinching |= std::abs(distance - pair_.Distance) >= kPinchStart;
  float turn = std::remainder(AngleOf(second - first) - pair_.Angle, 2 * 3.14159265f);
  pair_.Twisting |= std::abs(turn) >= kTwistStart;
  if (pair_.Pinching && change != 0) Pinched({{first, second}, change});
}

void Input::endPair() {
  Pair ended = std::exchange(pair_, {});
  if (ended.Pinching) PinchEnded();
  if (ended.Twisting) TwistEnded();
}

// What no list under the pointer takes zooms, a little in each frame.
void Input::wheel(glm::vec2 at, glm::vec2 notches) {
  PointerEvent event;
  event.Id = PointerEvent::kMouse;
  event.Position = event.PressPosition = at;
  event.Node = event.PressNode = NodeAt(at);
  std::vector<Ref<Component>> above;
  for (Node* node = event.Node; node; node = node->Parent())
    for (auto& component : node->Components()) above.emplace_back(component.get());
  for (auto& component : above)
    if (auto* handler =
            component && component->Running() ? dynamic_cast<WheelHandler*>(component.Get()) : nullptr)
      if (handler->OnWheel(event, notches)) return;
  zoom_.Fingers[0] = zoom_.Fingers[1] = at;
  zoom_.deltaPinch += notches.y * kNotch;
}

void Input::followWheel() {
  if (zoom_.deltaPinch == 0) return;
  float step = std::abs(zoom_.deltaPinch) <= kSmallest ? zoom_.deltaPinch : zoom_.deltaPinch * kShare;
  zoom_.deltaPinch -= step;
  Pinched({{zoom_.Fingers[0], zoom_.Fingers[1]}, step});
  if (zoom_.deltaPinch == 0) PinchEnded();
}

}  // namespace citywalk
