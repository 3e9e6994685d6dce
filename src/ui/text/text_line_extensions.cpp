#include "ui/text/text_line_extensions.hpp"

#include "framework/text/line_breaks.hpp"
#include "host/base/utf16.hpp"

namespace citywalk {

namespace {

constexpr int kMark = 3;  // "..."

int WidthOf(char32_t character) {
  return character < 128 && character != '?' ? 1 : 2 * Utf16Units(character);
}

TextLayout LaidOut(const Label& label, const std::string& text, TextOverflow overflow) {
  TextStyle style = label.Style();
  style.Overflow = overflow;
  return LayOutText(text, style, label.node().Size());
}

std::string WithMark(std::string_view text) {
  return std::string(Utf16Cut(text, std::max(Utf16Length(text) - kMark, 0))) + "...";
}

}  // namespace

void TextLineExtensions::SetTextCount(Label& text, std::string_view txt, int textCount) {
  text.SetText(std::string(Utf16Cut(txt, textCount)));
}

std::string TextLineExtensions::SetTextCount(std::string_view txt, int textCount) {
  if (Utf16Length(txt) <= textCount) return std::string(txt);
  return std::string(Utf16Cut(txt, textCount)) + "...";
}

void TextLineExtensions::SetTextomit(Label& text, std::string_view txt, int textCount) {
  if (!txt.empty()) text.SetText(SetTextCount(txt, textCount));
}

void TextLineExtensions::SetTextWithEllipsis(Label& textComponent, const std::string& value) {
  TextLayout layout = LaidOut(textComponent, value, TextOverflow::Cut);
  bool fits = layout.Visible >= layout.Length;
  textComponent.SetText(fits ? value : std::string(Utf16Cut(value, std::max(layout.Visible - 1, 0))) + "…");
}

int TextLineExtensions::GetMaxLineCount(const Label& textItem) {
  float one = MeasureText("好", textItem.Style()).y, more = MeasureText("好\n好", textItem.Style()).y - one;
  return more <= 0 ? 1 : static_cast<int>((textItem.node().Height() - one) / more) + 1;
}

int TextLineExtensions::GetLineCount(const Label& textItem, const std::string& text) {
  return static_cast<int>(LaidOut(textItem, text, TextOverflow::Show).Lines.size());
}

std::string TextLineExtensions::GetLineText(const Label& textItem, const std::string& text, int lineCount) {
  TextLayout layout = LaidOut(textItem, text, TextOverflow::Show);
  if (static_cast<int>(layout.Lines.size()) <= lineCount) return text;
  return std::string(Utf16Cut(text, layout.Lines[std::max(lineCount, 0)].First + 1));
}

void TextLineExtensions::SetLastTextomit(Label& text, const std::string& txt) {
  text.SetText(WithMark(GetLineText(text, txt, GetMaxLineCount(text))));
}

void TextLineExtensions::SetLastTextomitWhenTextOver(Label& text, const std::string& txt) {
  int most = GetMaxLineCount(text);
  std::string cut = GetLineText(text, txt, most);
  text.SetText(GetLineCount(text, cut) >= most ? WithMark(cut) : txt);
}

int TextLineExtensions::GetStrLength(const Label& textItem) {
  int width = 0;
  for (std::string_view rest = textItem.Text(); !rest.empty();) width += WidthOf(TakeCharacter(rest));
  return width;
}

int TextLineExtensions::GetStrLengthIndex(const Label& textItem, int length) {
  int width = 0, index = 0;
  for (std::string_view rest = textItem.Text(); !rest.empty();) {
    char32_t character = TakeCharacter(rest);
    width += WidthOf(character);
    if (width > length) return index;
    index += Utf16Units(character);
  }
  return width;
}

void TextLineExtensions::SetTextBranches(Label& textItem, std::string_view content, int length) {
  if (content.empty()) return;
  std::string text;
  int place = 0;
  while (!content.empty()) {
    char32_t character = TakeCharacter(content);
    AppendCharacter(text, character);
    place += Utf16Units(character);
    if (length != 0 && place % length == 0) text += '\n';
  }
  textItem.SetText(WithLineBreaks(text));
}

}  // namespace citywalk
