#include "host/base/utf16.hpp"

#include <utf8.h>

namespace citywalk {

int Utf16Length(std::string_view text) {
  int length = 0;
  while (!text.empty()) length += Utf16Units(TakeCharacter(text));
  return length;
}

std::size_t Utf16Offset(std::string_view text, int place) {
  auto rest = text;
  while (place > 0 && !rest.empty()) {
    auto before = rest;
    place -= Utf16Units(TakeCharacter(rest));
    if (place < 0) rest = before;  // the place was inside this character
  }
  return text.size() - rest.size();
}

std::string_view Utf16Cut(std::string_view text, int count) {
  return text.substr(0, Utf16Offset(text, count));
}

std::string_view Utf16Part(std::string_view text, int start, int count) {
  return Utf16Cut(text.substr(Utf16Offset(text, start)), count);
}

char32_t TakeCharacter(std::string_view& text) {
  auto first = static_cast<unsigned char>(text[0]);
  std::size_t length = first < 0x80 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
  auto character = text.substr(0, length);
  if (length > 1 && (character.size() < length || !utf8::is_valid(character.begin(), character.end()))) {
    text.remove_prefix(1);
    return 0xFFFD;
  }
  text.remove_prefix(length);
  return utf8::unchecked::peek_next(character.begin());
}

void AppendCharacter(std::string& text, char32_t character) {
  utf8::unchecked::append(character, std::back_inserter(text));
}

}  // namespace citywalk
