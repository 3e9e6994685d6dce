#include "host/base/utf16.hpp"
#include "host/text/text_edit.hpp"
#include "host/text/text_paint.hpp"

using namespace citywalk;

namespace {

void Expect(bool holds) {
  if (!holds) std::abort();
}

void CheckCuts(const std::string& text, int place, int count) {
  auto rest = text.substr(Utf16Offset(text, place));
  Expect(std::string(Utf16Cut(text, place)) + rest == text);
  Expect(Utf16Length(Utf16Part(text, place, count)) <= count);
}

void CheckLayout(const TextLayout& layout, const std::string& text) {
  Expect(layout.Length == Utf16Length(text) && layout.Visible <= layout.Length && !layout.Lines.empty());
  for (auto& line : layout.Lines) {
    Expect(line.Begin <= line.End && line.End <= static_cast<int>(layout.Glyphs.size()));
    Expect(std::isfinite(line.Left + line.Top));
  }
  for (int place : {0, layout.Length / 2, layout.Length}) {
    int near = layout.IndexNear(layout.CaretBox(place).Center());
    Expect(near >= 0 && near <= layout.Length);
  }
  layout.LinkAt({10, 10});
}

}  // namespace

// The first three bytes choose the style, the rectangle and the places.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  if (size < 3) return 0;
  std::string text(data + 3, data + size);
  int small = data[1] % 8;
  CheckCuts(text, small, data[2] % 8);

  TextStyle style;
  style.Alignment = static_cast<Alignment>(data[0] % 9);
  style.Wrapping = data[1] & 8;
  style.Overflow = static_cast<TextOverflow>(data[1] >> 4 & 3);
  style.Markup = data[1] & 64;
  auto layout = LayOutText(text, style, {data[2] * 2, small * 30});
  CheckLayout(layout, text);
  auto quads = QuadsOf(layout, {}, 0.5f);
  PaintText(quads, Intersection(BoundsOf(quads), {{-50, -50}, {300, 300}}));

  TextEdit edit;
  edit.Limit = data[2] % 16;
  edit.SetText(text);
  edit.Select(small, data[0] % 16);
  edit.Type(text);
  edit.Erase(data[0] & 1 ? 1 : -1);
  Expect(edit.Limit == 0 || Utf16Length(edit.Text()) <= edit.Limit);
  Expect(edit.Focus() >= 0 && edit.Focus() <= Utf16Length(edit.Text()));
  return 0;
}
