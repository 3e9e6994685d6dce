#pragma once
#include <boost/describe.hpp>
#include <string>
#include <string_view>

namespace citywalk {

// What may be typed: anything, digits only, digits and a plus, or anything shown as dots.
enum class InputKind { Text, Number, Phone, Password };
BOOST_DESCRIBE_ENUM(InputKind, Text, Number, Phone, Password)

// A text being written: the caret, the selection and what may come in. Places count UTF-16 units. What
// changes the text tells whether it did.
class TextEdit {
 public:
  // Text
  const std::string& Text() const { return text_; }
  bool SetText(std::string_view text);  // by the same rules as typing
  bool Type(std::string_view typed);    // in place of the selection, as much as there is room for
  bool Erase(int direction);  // the selection, else the character before (-1) or behind (1) the caret

  // Selection: from the anchor, which stays, to the focus, which moves. The caret stands at the focus.
  int Anchor() const { return anchor_; }
  int Focus() const { return focus_; }
  void Select(int anchor, int focus);
  void SelectAll();
  void MoveTo(int place, bool extend);
  void Step(int direction, bool extend);  // one character, or out of the selection
  std::string_view Selected() const;

  // Rules
  InputKind Kind = InputKind::Text;
  int Limit = 0;  // 0: none
  bool MultiLine = false;

 private:
  std::string admitted(std::string_view typed) const;
  int next(int direction) const;

  std::string text_;
  int anchor_ = 0, focus_ = 0;
};

}  // namespace citywalk
