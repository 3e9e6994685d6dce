#include "host/drawing/image.hpp"

namespace citywalk {

HOST_COMPONENT(Image);

float Image::PreferredWidth() const { return Shown() ? Shown()->Width() : -1; }
float Image::PreferredHeight() const { return Shown() ? Shown()->Height() : -1; }

void Image::SetNativeSize() {
  if (Shown()) node().SetSize({Shown()->Width(), Shown()->Height()});
}

Rect Image::Bounds() const {
  Rect rect = node().LocalRect();
  return shadow > 0 ? Rect{rect.Min - shadow * 1.5f, rect.Size + shadow * 3} : rect;
}

Rect Image::area() const {
  Rect rect = node().LocalRect();
  if (!preserveAspect || !Shown() || rect.Empty()) return rect;
  glm::vec2 size(Shown()->Width(), Shown()->Height());
  size *= std::min(rect.Size.x / size.x, rect.Size.y / size.y);
  return {rect.Center() - size * 0.5f, size};
}

void Image::Paint(Brush& brush) {
  Rect rect = area(), part = rect;
  if (material) {
    auto holes = material->Holes(rect.Size);
    for (auto& hole : holes) hole.Area.Min += rect.Min;
    Color dim = color;
    dim.A = static_cast<std::uint8_t>(std::clamp(material->Get("_Alpha", 1), 0.0f, 1.0f) * color.A);
    if (!holes.empty()) return brush.Dim(rect, dim, holes);
  }

  float fill = std::clamp(fillAmount, 0.0f, 1.0f);
  if (shadow > 0)
    brush.Shadow({rect.Min - glm::vec2(0, shadow / 3), rect.Size}, shadowColor, cornerRadius, shadow);
  if (fillMethod == FillMethod::Horizontal) part.Size.x *= fill;
  if (fillMethod == FillMethod::Vertical) part.Size.y *= fill;
  PictureLook look{.Tint = color, .Radius = cornerRadius};
  if (fillMethod == FillMethod::Radial) look.Sweep = fill;
  if (!Shown()) return brush.DrawPart(brush.Plain(), rect, part, look);

  look.Border = border == PictureBorder() ? Shown()->Border : border;
  look.BorderScale = look.Border == PictureBorder() ? 0 : 1;
  brush.DrawPart(*Shown(), rect, part, look);
}

}  // namespace citywalk
