#include "ui/choices/code_numbers.hpp"

#include "host/base/utf16.hpp"
#include "ui/input/on_enter.hpp"

namespace citywalk {
HOST_COMPONENT(CodeNumbers);

void CodeNumbers::Follow(InputField& input, Callback<> enter) {
  input_ = &input;
  input.onValueChanged.Add(this, &CodeNumbers::GetCode);
  OnEnter(input, enter);
}

void CodeNumbers::OnUpdate() {
  constexpr float kBelow = -114.5f;
  bool typing = input_ && input_->IsFocused() && index_ < std::ssize(images);
  image->SetActive(typing);
  if (typing) image->SetLocalPosition({images[index_]->LocalPosition().x, kBelow, 0});
}

void CodeNumbers::GetCode(const std::string& code) {
  index_ = std::min<int>(Utf16Length(code), std::ssize(texts));
  for (int i = 0; i < std::ssize(texts); ++i) texts[i]->SetText(std::string(Utf16Part(code, i, 1)));
  if (index_ == std::ssize(texts)) PullCode();
}

}  // namespace citywalk
