#pragma once
#include "host/text/label.hpp"

namespace citywalk {

// A box for each digit of a code that a hidden input field takes, with a mark under the next one.
class CodeNumbers : public Component {
 public:
  void GetCode(const std::string& code);  // shows it

  Callback<> PullCode;    // every box is filled
  bool isFocused = true;  // the input field is

  std::vector<Ref<Label>> texts;
  std::vector<Ref<citywalk::Node>> images;  // the boxes
  Ref<citywalk::Node> image;                // the mark, beside them
  FIELDS(CodeNumbers, Component, texts, images, image)

  void OnEnable() override;
  void OnUpdate() override;

 private:
  void markBox(int box);

  int index_ = 0;  // of the next box
  bool marked_ = false;
};

}  // namespace citywalk
