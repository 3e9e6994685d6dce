#pragma once
#include <string>
#include <string_view>

namespace citywalk {

// Texts are UTF-8, but lengths and places in them count UTF-16 units, as the server and all rules do.
// An invalid byte counts as one unit and reads as U+FFFD. No cut ever leaves half a character.

int Utf16Length(std::string_view text);
std::string_view Utf16Cut(std::string_view text, int count);              // the first units
std::string_view Utf16Part(std::string_view text, int start, int count);  // fewer where the text ends
std::size_t Utf16Offset(std::string_view text, int place);                // in bytes

// Takes the first character off a text that isn't empty.
char32_t TakeCharacter(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);
inline int Utf16Units(char32_t character) { return character > 0xFFFF ? 2 : 1; }

}  // namespace citywalk
