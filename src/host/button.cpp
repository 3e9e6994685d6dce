#include "host/button.hpp"

#include "host/host.hpp"
#include "host/input.hpp"
#include "host/scroll_area.hpp"

namespace citywalk {

HOST_COMPONENT(Button);

namespace {
constexpr float kPressed = 0.65f, kDisabled = 0.4f;  // shares of the alpha
}

void Pressable::SetInteractable(bool value) {
  interactable = value;
  if (Running()) show(value ? 1 : kDisabled);
}

void Pressable::OnEnable() { show(interactable ? 1 : kDisabled); }
void Pressable::OnDisable() { show(1); }

// What somebody else did to the alpha meanwhile stays.
void Pressable::show(float share) {
  if (share == shown_) return;
  node().SetAlpha(std::min(node().Alpha() / shown_ * share, 1.0f));
  shown_ = share;
}

// A finger that begins to scroll doesn't press: in a list the look waits for a moment, and it ends with any
// drag.
Routine Pressable::press(glm::vec2 at) {
  pressed_ = true;
  if (node().GetInParents<ScrollArea>()) co_await Seconds(0.07);
  if (pressed_) show(kPressed);
  co_await Until(
      [this, at] { return !pressed_ || glm::distance(host().Input.Position(), at) >= Input::kDragStart; });
  pressed_ = false;
  if (interactable) show(1);
}

void Pressable::OnPointerDown(const PointerEvent& event) {
  if (interactable && !pressed_) press(event.Position);
}
void Pressable::OnPointerUp(const PointerEvent&) {
  pressed_ = false;
  if (interactable) show(1);
}
void Pressable::OnPointerExit(const PointerEvent& event) { OnPointerUp(event); }
void Pressable::OnPointerClick(const PointerEvent& event) {
  if (interactable && event.Button == PointerButton::Left) clicked();
}

}  // namespace citywalk
