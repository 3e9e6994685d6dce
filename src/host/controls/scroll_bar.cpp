#include "host/controls/scroll_bar.hpp"

namespace citywalk {

HOST_COMPONENT(ScrollBar);

void ScrollBar::Show(float new_value, float new_size) {
  constexpr float kShortest = 40;
  float length = node().Size()[vertical];
  value = std::clamp(new_value, 0.0f, 1.0f);
  size = std::clamp(new_size, std::min(kShortest / std::max(length, 1.0f), 1.0f), 1.0f);
  if (!handle) return;
  float begin = value * (1 - size);
  if (vertical)
    handle->SetAnchors({0, begin}, {1, begin + size});
  else
    handle->SetAnchors({begin, 0}, {begin + size, 1});
  handle->SetOffsets({0, 0}, {0, 0});
}

// Beside the handle, a press brings its middle there.
void ScrollBar::OnPointerDown(const PointerEvent& event) {
  float at = shareAt(event), begin = value * (1 - size);
  grip_ = at >= begin && at <= begin + size ? at - begin : size / 2;
  OnDrag(event);
}

void ScrollBar::OnDrag(const PointerEvent& event) {
  if (size >= 1) return;
  float moved = std::clamp((shareAt(event) - grip_) / (1 - size), 0.0f, 1.0f);
  if (moved == value) return;
  Show(moved, size);
  onValueChanged(value);
}

float ScrollBar::shareAt(const PointerEvent& event) const {
  Rect rect = node().LocalRect();
  return (event.In(node())[vertical] - rect.Min[vertical]) / std::max(rect.Size[vertical], 1.0f);
}

}  // namespace citywalk
