#include "host/text/text_edit.hpp"

#include <algorithm>

#include "host/base/utf16.hpp"

namespace citywalk {

bool TextEdit::SetText(std::string_view text) {
  auto fresh = admitted(text);
  if (Limit > 0) fresh.resize(Utf16Cut(fresh, Limit).size());
  bool changed = fresh != text_;
  text_ = std::move(fresh);
  Select(anchor_, focus_);
  return changed;
}

bool TextEdit::Type(std::string_view typed) {
  auto before = text_;
  int from = std::min(anchor_, focus_), length = std::abs(focus_ - anchor_);
  auto begin = Utf16Offset(text_, from), end = Utf16Offset(text_, from + length);
  auto piece = admitted(typed);
  if (Limit > 0) piece.resize(Utf16Cut(piece, Limit - (Utf16Length(text_) - length)).size());
  text_.replace(begin, end - begin, piece);
  anchor_ = focus_ = from + Utf16Length(piece);
  return text_ != before;
}

bool TextEdit::Erase(int direction) {
  if (anchor_ == focus_) focus_ = next(direction);
  return anchor_ != focus_ && Type("");
}

void TextEdit::Select(int anchor, int focus) {
  auto within = [&](int place) { return Utf16Length(Utf16Cut(text_, place)); };  // between characters too
  anchor_ = within(anchor);
  focus_ = within(focus);
}

void TextEdit::SelectAll() { Select(0, Utf16Length(text_)); }

void TextEdit::MoveTo(int place, bool extend) { Select(extend ? anchor_ : place, place); }

void TextEdit::Step(int direction, bool extend) {
  if (anchor_ == focus_ || extend) return MoveTo(next(direction), extend);
  MoveTo(direction < 0 ? std::min(anchor_, focus_) : std::max(anchor_, focus_), false);
}

std::string_view TextEdit::Selected() const {
  return Utf16Part(text_, std::min(anchor_, focus_), std::abs(focus_ - anchor_));
}

std::string TextEdit::admitted(std::string_view typed) const {
  std::string text;
  while (!typed.empty()) {
    char32_t character = TakeCharacter(typed);
    bool digit = character >= '0' && character <= '9';
    if (Kind == InputKind::Number && !digit) continue;
    if (Kind == InputKind::Phone && !digit && character != '+') continue;
    if (character == '\n' && !MultiLine) character = ' ';
    if (character < ' ' && character != '\n') continue;
    AppendCharacter(text, character);
  }
  return text;
}

int TextEdit::next(int direction) const {
  auto before = Utf16Cut(text_, focus_);
  if (direction > 0) {
    auto rest = std::string_view(text_).substr(before.size());
    return rest.empty() ? focus_ : focus_ + Utf16Units(TakeCharacter(rest));
  }
  while (!before.empty() && (before.back() & 0xC0) == 0x80) before.remove_suffix(1);
  if (!before.empty()) before.remove_suffix(1);
  return Utf16Length(before);
}

}  // namespace citywalk
