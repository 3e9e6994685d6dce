#include "host/drawing/brush.hpp"

namespace citywalk {
namespace {

// Most of a long line lies outside of what is seen of a map.
bool Reaches(const std::array<MeshPoint, 3>& triangle, const PixelBox& clip) {
  auto& [a, b, c] = triangle;
  glm::vec2 low = glm::min(glm::min(a.Position, b.Position), c.Position);
  glm::vec2 high = glm::max(glm::max(a.Position, b.Position), c.Position);
  return low.x <= clip.Right() && high.x >= clip.Left && low.y <= clip.Bottom() && high.y >= clip.Top;
}

}  // namespace

Brush::Brush(Painter& painter, const Transform& to_pixels, const PixelBox& clip, float alpha,
             const Material::Effects& effects)
    : painter_(painter),
      to_pixels_(to_pixels),
      clip_(clip),
      alpha_(alpha * effects.Alpha),
      effects_(effects),
      scale_(glm::length(to_pixels.X), glm::length(to_pixels.Y)) {
  painter_.SetClip(clip);
}

// Pictures are never a pixel too small, so neighbours leave no gap between them, wherever they stand.
PictureLook Brush::finished(PictureLook look, const Rect& area) const {
  glm::ivec2 size = glm::max(glm::ceil(area.Size * scale_ - 0.01f), 1.0f);
  look.Width = size.x;
  look.Height = size.y;
  look.Radius = std::max(look.Radius * scale_.x, effects_.RadiusShare * size.x);
  if (look.Softness > 1) look.Softness *= scale_.x;
  look.BorderScale *= scale_.x;
  look.Grey |= effects_.Grey;
  look.Dissolved = std::max(look.Dissolved, effects_.Dissolved);
  return look;
}

PixelPlace Brush::placeOf(const Rect& area) const {
  PixelPlace place{to_pixels_(area.Center())};
  const auto& [x, y, origin] = to_pixels_;
  if (to_pixels_.Upright()) {
    place.MirrorX = x.x < 0;
    place.MirrorY = y.y > 0;
  } else {
    place.Degrees = glm::degrees(std::atan2(x.y, x.x));
    place.MirrorY = x.x * y.y - x.y * y.x > 0;
  }
  return place;
}

PixelBox Brush::boxOf(const Rect& area) const {
  Rect around = to_pixels_.Around(area);
  glm::ivec2 low = glm::floor(around.Min + 0.5f), high = glm::floor(around.Max() + 0.5f);
  return {low.x, low.y, std::max(high.x - low.x, 1), std::max(high.y - low.y, 1)};
}

Rect Brush::Window() const {
  return to_pixels_.BackAround({{clip_.Left, clip_.Top}, {clip_.Width, clip_.Height}});
}

void Brush::ClipTo(const Rect& area) {
  clip_ = Intersection(clip_, boxOf(area));
  painter_.SetClip(clip_);
}

Color Brush::faded(Color color) const {
  color.A = static_cast<std::uint8_t>(color.A * alpha_ + 0.5f);
  return color;
}

void Brush::Draw(const Picture& picture, const Rect& area, const PictureLook& look) {
  DrawPart(picture, area, area, look);
}

void Brush::DrawPart(const Picture& picture, const Rect& area, const Rect& part, const PictureLook& wanted) {
  if (area.Empty() || part.Empty()) return;
  PictureLook look = finished(wanted, area);
  bool whole = look.Radius <= 0 && look.Softness <= 1 && look.Dissolved <= 0 && look.Sweep >= 1;
  if (&picture == &Plain() && whole && !look.Grey && to_pixels_.Upright())
    return painter_.Fill(boxOf(part), faded(look.Tint));

  PixelPlace place = placeOf(area);
  glm::ivec2 size{look.Width, look.Height};
  glm::vec2 pixels = glm::vec2(size) / area.Size;
  glm::ivec2 low = glm::round((part.Min - area.Min) * pixels),
             high = glm::round((part.Max() - area.Min) * pixels);
  PixelBox shown{low.x, size.y - high.y, high.x - low.x, high.y - low.y};

  glm::ivec2 shift = glm::round(glm::fract(effects_.Offset * glm::vec2(1, -1)) * glm::vec2(size));
  if (shift == glm::ivec2(0)) return painter_.DrawPart(picture, look, place, shown, alpha_);
  for (int right : {0, size.x})
    for (int down : {0, size.y}) {
      PixelPlace moved = place;
      moved.Center += glm::vec2(right - shift.x, down - shift.y);
      PixelBox seen =
          Intersection({shown.Left + shift.x - right, shown.Top + shift.y - down, shown.Width, shown.Height},
                       {0, 0, size.x, size.y});
      painter_.DrawPart(picture, look, moved, seen, alpha_);
    }
}

void Brush::Draw(const Picture& picture, std::span<const MeshPoint> triangles, Color tint) {
  std::vector<MeshPoint> points;
  for (; triangles.size() >= 3; triangles = triangles.subspan(3)) {
    std::array corners{triangles[0], triangles[1], triangles[2]};
    for (MeshPoint& corner : corners) corner.Position = to_pixels_(corner.Position);
    if (!Reaches(corners, clip_)) continue;
    for (MeshPoint& corner : corners) {
      corner.Texture += effects_.Offset;
      corner.Texture.y = 1 - corner.Texture.y;
      points.push_back(corner);
    }
  }
  painter_.Draw(picture, CutAtRepeats(points), faded(tint));
}

void Brush::Fill(const Rect& area, Color color, float radius) {
  Draw(Plain(), area, {.Tint = color, .Radius = radius});
}

void Brush::Shadow(const Rect& area, Color color, float radius, float reach) {
  Draw(Plain(), {area.Min - reach, area.Size + 2 * reach},
       {.Tint = color, .Radius = radius, .Softness = 2 * reach});
}

void Brush::Dim(const Rect& area, Color color, std::span<const Material::Hole> holes) {
  std::vector<PixelHole> open;
  for (auto& hole : holes)
    open.push_back({boxOf(hole.Area), hole.Radius * scale_.x, std::max(hole.Softness * scale_.x, 1.0f)});
  painter_.SetClip(Intersection(clip_, boxOf(area)));
  painter_.Dim(faded(color), open);
  painter_.SetClip(clip_);
}

}  // namespace citywalk
