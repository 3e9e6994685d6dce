/*
 * Shortens a comment for display by limiting its line breaks and its length.
 */
#include "framework/text/comment_text.hpp"

#include "host/base/utf16.hpp"

namespace citywalk {

std::string CommentText(const std::string& written) {
  constexpr int kMostBreaks = 9, kMostCharacters = 300;
  std::string text;
  int breaks = 0;
  // A run of breaks, such as "\r\n", counts once; from the tenth run on it becomes a space.
  bool in_a_row = false;
  for (char c : written) {
    bool is_break = c == '\n' || c == '\r';
    if (!is_break)
      text += c;
    else if (!in_a_row)
      text += ++breaks <= kMostBreaks ? '\n' : ' ';
    in_a_row = is_break;
  }
  if (Utf16Length(text) <= kMostCharacters) return text;
  return std::string(Utf16Cut(text, kMostCharacters)) + "...";
}

}  // namespace citywalk
