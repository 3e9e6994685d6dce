#include "host/text/text_layout.hpp"

#include <algorithm>

#include "host/base/utf16.hpp"
#include "host/text/font.hpp"

namespace citywalk {
namespace {

constexpr float kTolerance = 0.05f;  // rectangles fitted to a text come out a trifle smaller now and then
constexpr std::u32string_view kNeverFirst =
    U"，。、；：？！…—·～）》〉」』】〕〗］｝％℃℉°’”,.;:?!)]}%'\"ーぁぃぅぇぉっゃゅょァィゥェォッャュョ";
constexpr std::u32string_view kNeverLast = U"（《〈「『【〔〖［｛￥＃‘“([{¥$#";

bool IsSpace(char32_t character) { return character == ' ' || character == 0x3000; }
bool IsLetter(char32_t c) {
  return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
}
bool IsIdeograph(char32_t character) { return character >= 0x3400 && character <= 0x9FFF; }
// Text may break on either side of these: Chinese, symbols, full-width forms.
bool StandsAlone(char32_t character) { return character >= 0x2100; }
bool IsAny(char32_t character, std::u32string_view of) {
  return !IsIdeograph(character) && !IsLetter(character) && of.find(character) != of.npos;
}
// Also what comes along with a pasted text, marks of direction, and what only changes an emoji: its skin, its
// being a picture, its tie to the next
bool IsInvisible(char32_t c) {
  auto in = [c](char32_t first, char32_t last) { return c >= first && c <= last; };
  return (c < ' ' && c != '\n' && c != '\t') || in(0x7F, 0x9F) || c == 0xAD || c == 0xFE0F || c == 0xFEFF ||
         in(0x200B, 0x200F) || in(0x2028, 0x202E) || in(0x2060, 0x2069) || in(0x1F3FB, 0x1F3FF);
}

bool MayBreak(char32_t before, char32_t after) {
  if (IsSpace(after) || IsAny(after, kNeverFirst) || IsAny(before, kNeverLast)) return false;
  return IsSpace(before) || StandsAlone(before) || StandsAlone(after);
}

class TextArranger {
 public:
  TextArranger(const TextStyle& style, glm::vec2 room, float zoom)
      : style_(style), room_(room), zoom_(zoom) {}

  TextLayout Arrange(std::string_view text) {
    read(text);
    breakLines();
    cutWhatIsTooMuch();
    place();
    return std::move(out_);
  }

 private:
  void read(std::string_view text) {
    TextLook look{style_.FontSize, style_.Bold, style_.Italic, {}, -1};
    auto marked = style_.Markup ? ReadMarkup(text, look) : MarkedText{{{text, look}}, {}};
    out_.Links = std::move(marked.Links);
    out_.Looks.reserve(marked.Pieces.size());
    out_.Glyphs.reserve(text.size() / 2);

    auto rest = text;
    auto skipTo = [&](const char* place) {
      auto tags = static_cast<std::size_t>(place - rest.data());
      out_.Length += Utf16Length(rest.substr(0, tags));
      rest.remove_prefix(tags);
    };
    for (auto& piece : marked.Pieces) {
      skipTo(piece.Text.data());
      out_.Looks.push_back(piece.Look);
      out_.Looks.back().Size *= zoom_;
      for (auto end = piece.Text.data() + piece.Text.size(); rest.data() < end;) {
        char32_t character = TakeCharacter(rest);
        add(character);
        out_.Length += Utf16Units(character);
      }
    }
    skipTo(text.data() + text.size());
  }

  void add(char32_t character) {
    if (IsInvisible(character)) return;
    if (character == U'℃' || character == U'℉') {  // empty in the font
      add(U'°');
      add(character == U'℃' ? 'C' : 'F');
      return;
    }
    if (character == '\t') character = 0x3000;
    int look = static_cast<int>(out_.Looks.size()) - 1;
    float advance = character == '\n' ? 0 : font_.Advance(character) * out_.Looks.back().Size;
    out_.Glyphs.push_back({character, out_.Length, look, advance});
  }

  void breakLines() {
    int count = static_cast<int>(out_.Glyphs.size());
    for (int begin = 0; begin < count;)
      for (int end : paragraph(begin)) {
        addLine(begin, end);
        begin = end;
      }
    if (!count || out_.Glyphs.back().Character == '\n') addLine(count, count);
  }

  // Where its lines end. Centred ones are about as long as one another, or a last character would stand
  // alone.
  std::vector<int> paragraph(int begin) const {
    auto lines = lineEnds(begin, room_.x);
    bool centred = static_cast<int>(style_.Alignment) % 3 == 1 && style_.Overflow == TextOverflow::Show;
    float low = room_.x / 2, high = room_.x;
    while (centred && lines.size() > 1 && high - low > 1) {
      float middle = (low + high) / 2;
      auto even = lineEnds(begin, middle);
      bool fits =
          even.size() == lines.size() && std::ranges::none_of(even, [this](int end) { return splits(end); });
      (fits ? high : low) = middle;
      if (fits) lines = std::move(even);
    }
    return lines;
  }

  bool splits(int end) const {  // a word
    auto& glyphs = out_.Glyphs;
    return end < static_cast<int>(glyphs.size()) && glyphs[end - 1].Character != '\n' &&
           !MayBreak(glyphs[end - 1].Character, glyphs[end].Character);
  }

  std::vector<int> lineEnds(int begin, float width) const {
    std::vector<int> ends;
    int count = static_cast<int>(out_.Glyphs.size());
    do {
      ends.push_back(begin = lineEnd(begin, width));
    } while (begin < count && out_.Glyphs[begin - 1].Character != '\n');
    return ends;
  }

  int lineEnd(int begin, float room) const {
    auto& glyphs = out_.Glyphs;
    int count = static_cast<int>(glyphs.size()), cut = begin;
    float width = 0;
    for (int i = begin; i < count; ++i) {
      if (glyphs[i].Character == '\n') return i + 1;
      width += glyphs[i].Advance;
      if (!style_.Wrapping || i == begin) continue;
      if (MayBreak(glyphs[i - 1].Character, glyphs[i].Character)) cut = i;
      if (width > room + kTolerance && !IsSpace(glyphs[i].Character)) return cut > begin ? cut : i;
    }
    return count;
  }

  void addLine(int begin, int end) {
    auto& glyphs = out_.Glyphs;
    int count = static_cast<int>(glyphs.size());
    float size = 0, width = 0;
    for (int i = begin; i < end; ++i) {
      if (glyphs[i].Character != '\n' || i == begin) size = std::max(size, out_.Looks[glyphs[i].Look].Size);
      width += glyphs[i].Advance;
    }
    if (begin == end) size = count ? out_.Looks[glyphs.back().Look].Size : style_.FontSize * zoom_;
    if (end < count)  // spaces at a break stick out
      for (int i = end; i > begin && IsSpace(glyphs[i - 1].Character);) width -= glyphs[--i].Advance;
    int first = begin < count ? glyphs[begin].Index : out_.Length;
    out_.Lines.push_back({begin, end, first, width, size * font_.LineHeight()});
  }

  void cutWhatIsTooMuch() {
    out_.Visible = out_.Length;
    if (style_.Overflow != TextOverflow::Cut && style_.Overflow != TextOverflow::Ellipsis) return;
    if (!style_.Wrapping)
      for (auto& line : out_.Lines)
        if (line.Width > room_.x + kTolerance) shorten(line);

    std::size_t fitting = 1;
    float used = out_.Lines[0].Height * style_.LineSpacing;
    while (fitting < out_.Lines.size() && used + out_.Lines[fitting].Height <= room_.y + kTolerance)
      used += out_.Lines[fitting++].Height * style_.LineSpacing;
    if (fitting == out_.Lines.size()) return;
    int hidden = out_.Lines[fitting].Begin;
    out_.Visible = std::min(out_.Visible, out_.Lines[fitting].First);
    out_.Lines.resize(fitting);
    if (style_.Overflow == TextOverflow::Ellipsis &&
        std::any_of(out_.Glyphs.begin() + hidden, out_.Glyphs.end(),
                    [](auto& glyph) { return !IsSpace(glyph.Character) && glyph.Character != '\n'; }))
      shorten(out_.Lines.back());
  }

  // Drops glyphs at the line's end until it fits, with an ellipsis where one is wanted.
  void shorten(TextLine& line) {
    auto& glyphs = out_.Glyphs;
    bool dots = style_.Overflow == TextOverflow::Ellipsis;
    int look = glyphs[line.Begin].Look, end = line.Begin;
    float dots_width = dots ? font_.Advance(U'…') * out_.Looks[look].Size : 0;
    line.Width = 0;
    while (end < line.End && glyphs[end].Character != '\n' &&
           (end == line.Begin || line.Width + glyphs[end].Advance + dots_width <= room_.x + kTolerance))
      line.Width += glyphs[end++].Advance;
    while (end > line.Begin + 1 && IsSpace(glyphs[end - 1].Character)) line.Width -= glyphs[--end].Advance;
    if (end == static_cast<int>(glyphs.size())) return;  // a single glyph is wider than the room
    out_.Visible = std::min(out_.Visible, glyphs[end].Index);
    if (dots) {  // the first glyph that isn't shown gives its place
      glyphs[end] = {U'…', glyphs[end].Index, look, dots_width};
      line.Width += dots_width;
      ++end;
    }
    line.End = end;
  }

  void place() {
    auto& lines = out_.Lines;
    for (auto& line : lines) {
      out_.Size.x = std::max(out_.Size.x, line.Width);
      out_.Size.y += line.Height * (&line == &lines.back() ? 1 : style_.LineSpacing);
    }
    int column = static_cast<int>(style_.Alignment) % 3, row = static_cast<int>(style_.Alignment) / 3;
    float top = room_.y - (room_.y - out_.Size.y) * static_cast<float>(row) / 2;
    for (auto& line : lines) {
      line.Top = top;
      line.Left = (room_.x - line.Width) * static_cast<float>(column) / 2;
      glm::vec2 pen{line.Left, top - line.Height * font_.Ascent() / font_.LineHeight()};
      for (int i = line.Begin; i < line.End; ++i) {
        out_.Glyphs[i].Pen = pen;
        pen.x += out_.Glyphs[i].Advance;
      }
      top -= line.Height * style_.LineSpacing;
    }
  }

  const TextStyle& style_;
  glm::vec2 room_;
  float zoom_;
  Font& font_ = AppFont();
  TextLayout out_;
};

// The largest whole font size at which everything fits; what doesn't even at the smallest ends in dots.
TextLayout Shrink(std::string_view text, const TextStyle& style, glm::vec2 room) {
  auto at = [&](float size) { return TextArranger(style, room, size / style.FontSize).Arrange(text); };
  auto fits = [&](const TextLayout& layout) {
    return layout.Size.x <= room.x + kTolerance && layout.Size.y <= room.y + kTolerance;
  };
  auto layout = TextArranger(style, room, 1).Arrange(text);
  if (fits(layout) || style.FontSize <= style.SmallestFontSize) return layout;
  int low = static_cast<int>(style.SmallestFontSize), high = static_cast<int>(std::ceil(style.FontSize));
  while (high - low > 1) {
    int middle = (low + high) / 2;
    (fits(at(static_cast<float>(middle))) ? low : high) = middle;
  }
  TextStyle cut = style;
  cut.Overflow = TextOverflow::Ellipsis;
  return TextArranger(cut, room, static_cast<float>(low) / style.FontSize).Arrange(text);
}

}  // namespace

TextLayout LayOutText(std::string_view text, const TextStyle& style, glm::vec2 room) {
  if (style.Overflow == TextOverflow::Shrink) return Shrink(text, style, room);
  return TextArranger(style, room, 1).Arrange(text);
}

glm::vec2 MeasureText(std::string_view text, const TextStyle& style, float width) {
  auto whole = style;
  whole.Overflow = TextOverflow::Show;
  whole.Wrapping = width > 0;
  return TextArranger(whole, {width, 0}, 1).Arrange(text).Size;
}

Rect TextLayout::BoxOf(const TextGlyph& glyph) const {
  auto& font = AppFont();
  float size = Looks[glyph.Look].Size;
  return {{glyph.Pen.x, glyph.Pen.y - size * font.Descent()}, {glyph.Advance, size * font.LineHeight()}};
}

const TextGlyph* TextLayout::GlyphAt(int index) const {
  for (auto& line : Lines)
    for (int i = line.Begin; i < line.End; ++i)
      if (Glyphs[i].Index == index) return &Glyphs[i];
  return nullptr;
}

template <class Wanted>
std::vector<Rect> TextLayout::boxesOf(Wanted wanted) const {
  std::vector<Rect> boxes;
  for (auto& line : Lines) {
    Rect box;
    for (int i = line.Begin; i < line.End; ++i)
      if (wanted(Glyphs[i])) box = box.Empty() ? BoxOf(Glyphs[i]) : Union(box, BoxOf(Glyphs[i]));
    if (!box.Empty()) boxes.push_back(box);
  }
  return boxes;
}

std::vector<Rect> TextLayout::Boxes(int from, int to) const {
  return boxesOf([&](const TextGlyph& glyph) { return glyph.Index >= from && glyph.Index < to; });
}

std::vector<Rect> TextLayout::LinkBoxes(int link) const {
  return boxesOf([&](const TextGlyph& glyph) { return Looks[glyph.Look].Link == link; });
}

const std::string* TextLayout::LinkAt(glm::vec2 point) const {
  for (int link = 0; link < static_cast<int>(Links.size()); ++link)
    for (auto& box : LinkBoxes(link))
      if (box.Contains(point)) return &Links[link];
  return nullptr;
}

int TextLayout::LineOf(int index) const {
  int line = static_cast<int>(Lines.size()) - 1;
  while (line > 0 && Lines[line].First > index) --line;
  return line;
}

Rect TextLayout::CaretBox(int index) const {
  auto& line = Lines[LineOf(index)];
  float x = line.Left;
  for (int i = line.Begin; i < line.End && Glyphs[i].Index < index; ++i)
    x = Glyphs[i].Pen.x + Glyphs[i].Advance;
  return {{x, line.Top - line.Height}, {0, line.Height}};
}

int TextLayout::IndexNear(glm::vec2 point) const {
  std::size_t row = 0;
  while (row + 1 < Lines.size() && point.y < Lines[row].Top - Lines[row].Height) ++row;
  auto& line = Lines[row];
  for (int i = line.Begin; i < line.End; ++i)
    if (Glyphs[i].Character == '\n' || point.x < Glyphs[i].Pen.x + Glyphs[i].Advance / 2)
      return Glyphs[i].Index;
  return row + 1 == Lines.size() ? Length : Glyphs[line.End - 1].Index;
}

}  // namespace citywalk
