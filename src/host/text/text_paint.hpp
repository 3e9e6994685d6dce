#pragma once
#include <array>
#include <vector>

#include "host/drawing/picture.hpp"
#include "host/text/font.hpp"
#include "host/text/text_layout.hpp"

namespace citywalk {

// One glyph as it will be painted, or a part of one. Places are pixels from the layout's lower left corner, y
// upwards.
struct TextQuad {
  Rect Box;                     // so much of the glyph is painted
  std::array<Color, 4> Colors;  // lower left, upper left, upper right, lower right; blended in between
  char32_t Character;
  Font::Look Look;
  glm::ivec2 Pen;
};

// What a layout paints at so many pixels for each unit.
std::vector<TextQuad> QuadsOf(const TextLayout& layout, Color color, float scale);
// Whole pixels around all quads.
Rect BoundsOf(const std::vector<TextQuad>& quads);
SharedPicture PaintText(const std::vector<TextQuad>& quads, const Rect& area);

}  // namespace citywalk
