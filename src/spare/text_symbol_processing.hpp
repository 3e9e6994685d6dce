#pragma once
#include "host/text/label.hpp"

namespace citywalk {

// Breaks a label's text so that no line but the first begins with a punctuation mark: the character before
// the mark goes down with it.
class TextSymbolProcessing : public Component {
 public:
  static void SymbolProcess(Label& textComponent, std::string textStr);
  FIELDS(TextSymbolProcessing, Component)
};

}  // namespace citywalk
