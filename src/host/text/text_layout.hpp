#pragma once
#include <glm/glm.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "host/base/alignment.hpp"
#include "host/base/rect.hpp"
#include "host/text/text_markup.hpp"

namespace citywalk {

// What becomes of a text that is larger than its rectangle. Its first line is always shown.
enum class TextOverflow { Show, Cut, Ellipsis, Shrink };
BOOST_DESCRIBE_ENUM(TextOverflow, Show, Cut, Ellipsis, Shrink)

struct TextStyle {
  float FontSize = 32;
  bool Bold = false, Italic = false;
  citywalk::Alignment Alignment = Alignment::UpperLeft;
  float LineSpacing = 1;  // share of the line's height
  bool Wrapping = true;
  TextOverflow Overflow = TextOverflow::Show;
  float SmallestFontSize = 16;  // for Shrink
  bool Markup = true;

  bool operator==(const TextStyle&) const = default;
};

struct TextGlyph {
  char32_t Character;
  int Index;  // the character's place in the text, markup included, in UTF-16 units
  int Look;   // in the layout's list
  float Advance;
  glm::vec2 Pen{0};  // on the base line
};

struct TextLine {
  int Begin, End;  // its glyphs, with the line break
  int First;       // place of its first character in the text
  float Width, Height;
  float Left = 0, Top = 0;
};

// A text laid out in a rectangle. Places count from its lower left corner, y upwards. Boxes are cells: as
// wide as the glyph's advance, as high as a line of its size.
struct TextLayout {
  // What is drawn
  Rect BoxOf(const TextGlyph& glyph) const;
  const TextGlyph* GlyphAt(int index) const;        // null when that character isn't shown
  std::vector<Rect> Boxes(int from, int to) const;  // of this part of the text, one for each line
  std::vector<Rect> LinkBoxes(int link) const;
  const std::string* LinkAt(glm::vec2 point) const;

  // Where a caret stands
  int LineOf(int index) const;
  Rect CaretBox(int index) const;  // without width
  int IndexNear(glm::vec2 point) const;

  std::vector<TextGlyph> Glyphs;  // a glyph outside every line isn't shown
  std::vector<TextLine> Lines;    // at least one
  std::vector<TextLook> Looks;
  std::vector<std::string> Links;
  glm::vec2 Size{0};            // what the lines take
  int Length = 0, Visible = 0;  // of the text, and how much of it is shown

 private:
  template <class Wanted>
  std::vector<Rect> boxesOf(Wanted wanted) const;
};

TextLayout LayOutText(std::string_view text, const TextStyle& style, glm::vec2 room);
// What a text takes when nothing of it is cut: on lines of this width, or else one for each paragraph.
glm::vec2 MeasureText(std::string_view text, const TextStyle& style, float width = 0);

}  // namespace citywalk
