#pragma once
#include "host/text/label.hpp"

namespace citywalk {

// Cuts texts to a number of characters or to what their label has room for.
class TextLineExtensions {
 public:
  // By characters
  static void SetTextCount(Label& text, std::string_view txt, int textCount);  // without a mark
  static std::string SetTextCount(std::string_view txt, int textCount);        // with "..."
  static void SetTextomit(Label& text, std::string_view txt, int textCount);  // an empty text changes nothing
  static std::string AstrictText(std::string_view inStr, int strSize) { return SetTextCount(inStr, strSize); }

  // By the label's size
  static void SetTextWithEllipsis(Label& textComponent, const std::string& value);
  static void SetLastTextomit(Label& text, const std::string& txt);
  static void SetLastTextomitWhenTextOver(Label& text,
                                          const std::string& txt);  // only when it fills the label
  static int GetMaxLineCount(const Label& textItem);
  static int GetLineCount(const Label& textItem, const std::string& text);
  // What stands on the first lines, and the character behind
  static std::string GetLineText(const Label& textItem, const std::string& text, int lineCount);

  // By width on the screen: 1 for a Latin character, 2 for a Chinese one
  static int GetStrLength(const Label& textItem);
  static int GetStrLengthIndex(const Label& textItem, int length);

  // A new line after every so many characters, and wherever the text says \n
  static void SetTextBranches(Label& textItem, std::string_view content, int length);
};

}  // namespace citywalk
