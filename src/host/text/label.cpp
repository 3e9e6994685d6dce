#include "host/text/label.hpp"

#include "host/drawing/screen.hpp"
#include "host/host.hpp"

namespace citywalk {

constexpr float kTile = 1024;  // pixels; larger textures aren't made everywhere

HOST_COMPONENT(Label);
HOST_COMPONENT(LinkLabel);

TextStyle Label::Style() const {
  return {fontSize, bold, italic, alignment, lineSpacing, wrapping, overflow, smallestFontSize, markup};
}

// Measures

float Label::PreferredWidth() const { return MeasureText(text, Style()).x; }
float Label::PreferredHeight() const { return MeasureText(text, Style(), wrapping ? node().Width() : 0).y; }

const TextLayout& Label::Layout() const {
  if (!laid_out_ || room_ != node().Size()) {
    room_ = node().Size();
    layout_ = layOut(room_);
    laid_out_ = true;
    tiles_.clear();
  }
  return layout_;
}

TextLayout Label::layOut(glm::vec2 room) const { return LayOutText(text, Style(), room); }

Rect Label::Bounds() const {
  Rect rect = node().LocalRect(), all = rect;
  float overhang = fontSize / 4;  // slanted glyphs leave their cells
  for (auto& line : Layout().Lines)
    all = Union(all, {rect.Min + glm::vec2(line.Left - overhang, line.Top - line.Height),
                      {line.Width + 2 * overhang, line.Height}});
  return all;
}

// Painting

void Label::OnDisable() { tiles_.clear(); }

void Label::Paint(Brush& brush) {
  Rect window = brush.Window();  // the painter cuts at its edge, to the pixel
  paintText(brush, color, {0, 0}, {window.Min - 2.0f, window.Size + 4.0f});
}

void Label::paintText(Brush& brush, Color ink, glm::vec2 shift, const Rect& window) {
  auto painted = arrangeTiles(ink, brush.Scale());
  glm::vec2 corner = node().LocalRect().Min + shift;
  for (Tile& tile : tiles_) {
    Rect area{corner + tile.Area.Min / painted_scale_, tile.Area.Size / painted_scale_};
    if (!area.Overlaps(window)) {
      tile.Picture = nullptr;
      continue;
    }
    if (!tile.Picture) {
      if (painted.empty()) painted = quads();
      tile.Picture = PaintText(painted, tile.Area);
    }
    brush.DrawPart(*tile.Picture, area, Intersection(area, window), {.Tint = {255, 255, 255, ink.A}});
  }
}

// Gives what is to be painted when the old tiles won't do. While the scale changes they get stretched; once
// it rests the text is painted sharp.
std::vector<TextQuad> Label::arrangeTiles(Color ink, float scale) {
  Layout();
  bool rests = AlikeScales(scale, std::exchange(last_scale_, scale));
  ink.A = 255;  // comes with the tint, so that fading costs nothing
  if (ink != ink_ || (rests && !AlikeScales(scale, painted_scale_))) tiles_.clear();
  if (!tiles_.empty()) return {};
  ink_ = ink;
  painted_scale_ = rests ? scale : std::max(scale, host().Screen.Scale());
  auto all = quads();
  Rect bounds = BoundsOf(all);
  for (float x = bounds.Min.x; x < bounds.Max().x; x += kTile)
    for (float y = bounds.Min.y; y < bounds.Max().y; y += kTile)
      tiles_.push_back({Intersection(bounds, {{x, y}, {kTile, kTile}}), nullptr});
  return all;
}

std::vector<TextQuad> Label::quads() const {
  auto quads = QuadsOf(layout_, ink_, painted_scale_);
  for (auto& component : node().Components())
    if (auto* effect = dynamic_cast<TextEffect*>(component.get()); effect && component->Running())
      effect->Recolor(quads);
  return quads;
}

// Links

TextLayout LinkLabel::layOut(glm::vec2 room) const {
  auto layout = Label::layOut(room);
  for (auto& look : layout.Looks)
    if (look.Link >= 0 && !look.Color) look.Color = linkColor;
  return layout;
}

void LinkLabel::OnPointerClick(const PointerEvent& event) {
  if (auto* link = Layout().LinkAt(LayoutPoint(event.In(node())))) onLinkClick(std::string(*link));
}

}  // namespace citywalk
