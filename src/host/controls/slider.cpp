#include "host/controls/slider.hpp"

namespace citywalk {

HOST_COMPONENT(Slider);

void Slider::SetValue(float to) {
  float before = value;
  SetValueSilently(to);
  if (value != before) onValueChanged(value);
}

void Slider::SetValueSilently(float to) {
  to = std::clamp(to, 0.0f, 1.0f);
  if (std::isnan(to) || to == value) return;
  value = to;
  show();
}

void Slider::OnDrag(const PointerEvent& event) {
  if (!interactable || event.Button != PointerButton::Left) return;
  const Node& bar = handle && handle->Parent() ? *handle->Parent() : node();
  if (bar.Width() > 0) SetValue((event.In(bar).x - bar.LocalRect().Min.x) / bar.Width());
}

void Slider::show() {
  if (fill) fill->SetAnchors({0, fill->AnchorMin().y}, {value, fill->AnchorMax().y});
  if (handle) handle->SetAnchors({value, handle->AnchorMin().y}, {value, handle->AnchorMax().y});
}

}  // namespace citywalk
