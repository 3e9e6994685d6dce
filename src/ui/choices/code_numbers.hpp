#pragma once
#include "host/controls/input_field.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A box for each digit of a code that a hidden input field takes. A mark under the next one says it does.
class CodeNumbers : public Component {
 public:
  void Follow(InputField& input, Callback<> enter = {});
  void GetCode(const std::string& code);  // shows it

  Callback<> PullCode;  // every box is filled

  std::vector<Ref<Label>> texts;
  std::vector<Ref<Node>> images;  // the boxes
  Ref<Node> image;                // the mark, beside them
  FIELDS(CodeNumbers, Component, texts, images, image)

  void OnUpdate() override;

 private:
  Ref<InputField> input_;
  int index_ = 0;  // of the next box
};

}  // namespace citywalk
