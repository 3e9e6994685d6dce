#include "framework/text/comment_text.hpp"

#include "host/base/utf16.hpp"

namespace citywalk {

std::string CommentText(const std::string& written) {
  constexpr int kMostBreaks = 9, kMostCharacters = 300;
  std::string text;
  int breaks = 0;
  bool after_break = false;
  for (char c : written) {
    bool is_break = c == '\n' || c == '\r';
    if (!is_break)
      text += c;
    else if (!after_break)
      text += ++breaks <= kMostBreaks ? '\n' : ' ';
    after_break = is_break;
  }
  if (Utf16Length(text) <= kMostCharacters) return text;
  return std::string(Utf16Cut(text, kMostCharacters)) + "...";
}

}  // namespace citywalk
