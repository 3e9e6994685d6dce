#pragma once
#include "host/text/label.hpp"

namespace citywalk {

// A ground that is as high as its text and a margin.
class DialogFrame : public Component {
 public:
  void SetContent(const std::string& content);
  void ResetBgSize();  // to the text that stands there now

 private:
  float _bgOffest = 100;
  Ref<Label> _content;
  FIELDS(DialogFrame, Component, _bgOffest, _content)
};

}  // namespace citywalk
