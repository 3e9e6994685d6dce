#include "host/controls/button.hpp"

#include "host/controls/scroll_area.hpp"
#include "host/drawing/graphic.hpp"
#include "host/host.hpp"
#include "host/input/input.hpp"

namespace citywalk {

HOST_COMPONENT(Button);

void Pressable::SetInteractable(bool value) {
  interactable = value;
  if (Running()) show(atRest());
}

void Pressable::OnEnable() { show(atRest()); }
void Pressable::OnDisable() { show(State::Normal); }

void Pressable::show(State state) {
  constexpr float kPressed = 0.65f, kDisabled = 0.4f;
  const auto& color = state == State::Pressed ? pressedColor : disabledColor;
  if (auto* graphic = Get<Graphic>(); graphic && (pressedColor || disabledColor)) {
    if (graphic->color != pressedColor && graphic->color != disabledColor) normalColor = graphic->color;
    Color normal = normalColor.value_or(graphic->color);
    graphic->color = state == State::Normal ? normal : color.value_or(normal);
  }
  bool paler = state != State::Normal && !color;
  node().SetControlAlpha(!paler ? 1 : state == State::Pressed ? kPressed : kDisabled);
}

// A finger that begins to scroll doesn't press: in a list the look waits for a moment, and it ends with any
// drag.
Routine Pressable::press(glm::vec2 at) {
  pressed_ = true;
  if (node().GetInParents<ScrollArea>()) co_await Seconds(0.07);
  if (pressed_) show(State::Pressed);
  co_await Until(
      [this, at] { return !pressed_ || glm::distance(host().Input.Position(), at) >= Input::kDragStart; });
  pressed_ = false;
  show(atRest());
}

void Pressable::OnPointerDown(const PointerEvent& event) {
  if (interactable && !pressed_) press(event.Position);
}
void Pressable::OnPointerUp(const PointerEvent&) {
  pressed_ = false;
  show(atRest());
}
void Pressable::OnPointerExit(const PointerEvent& event) { OnPointerUp(event); }
void Pressable::OnPointerClick(const PointerEvent& event) {
  if (interactable && event.Button == PointerButton::Left) clicked();
}

}  // namespace citywalk
