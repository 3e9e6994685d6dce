#include "host/drawing/image.hpp"

namespace citywalk {

HOST_COMPONENT(Image);

namespace {
constexpr float kRingWidth = 0.06f;  // share of the image's
}

float Image::PreferredWidth() const { return Shown() ? Shown()->Width() : -1; }
float Image::PreferredHeight() const { return Shown() ? Shown()->Height() : -1; }

void Image::SetNativeSize() {
  if (Shown()) node().SetSize({Shown()->Width(), Shown()->Height()});
}

Rect Image::Bounds() const {
  Rect rect = node().LocalRect();
  return shadow > 0 ? Rect{rect.Min - shadow * 1.5f, rect.Size + shadow * 3} : rect;
}

std::size_t Image::LookHash() const {
  std::size_t hash = Graphic::LookHash() * 31 + std::hash<SharedPicture>()(Shown());
  for (float value : {fillAmount, cornerRadius, shadow, Shown() ? float(Shown()->Version()) : 0})
    hash = hash * 31 + std::hash<float>()(value);
  return hash;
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
    if (auto ring = material->SpreadingRing(rect.Size.x)) {
      Color faded = color;
      faded.A = static_cast<std::uint8_t>(color.A * ring->Alpha);
      Rect circle{rect.Center() - ring->Radius, glm::vec2(2 * ring->Radius)};
      return brush.Shadow(circle, faded, ring->Radius, rect.Size.x * kRingWidth);
    }
  }

  float fill = std::clamp(fillAmount, 0.0f, 1.0f);
  if (shadow > 0 && !rect.Empty())  // a card without a row has none
    brush.Shadow({rect.Min - glm::vec2(0, shadow / 3), rect.Size}, shadowColor, cornerRadius, shadow);
  if (fillMethod == FillMethod::Horizontal) part.Size.x *= fill;
  if (fillMethod == FillMethod::Vertical) part.Size.y *= fill;
  PictureLook look{.Tint = color, .Radius = cornerRadius};
  if (fillMethod == FillMethod::Radial) look.Sweep = fill;
  if (!Shown()) return brush.DrawPart(brush.Plain(), rect, part, look);

  look.Border = border == PictureBorder() ? Shown()->Border : border;
  look.BorderScale = look.Border == PictureBorder() ? 0 : 1;
  look.Cover = FromOutside() && !preserveAspect;
  brush.DrawPart(*Shown(), rect, part, look);
}

}  // namespace citywalk
