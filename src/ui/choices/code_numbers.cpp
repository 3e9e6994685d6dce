#include "ui/choices/code_numbers.hpp"

#include "host/base/utf16.hpp"

namespace citywalk {
HOST_COMPONENT(CodeNumbers);

void CodeNumbers::OnEnable() {
  marked_ = false;
  markBox(std::ssize(images));
}

void CodeNumbers::OnUpdate() {
  if (isFocused && index_ == 0 && !std::exchange(marked_, true)) markBox(0);
}

void CodeNumbers::GetCode(const std::string& code) {
  index_ = std::min<int>(Utf16Length(code), std::ssize(texts));
  for (int i = 0; i < std::ssize(texts); ++i) texts[i]->SetText(std::string(Utf16Part(code, i, 1)));
  markBox(index_);
  if (index_ == std::ssize(texts)) PullCode();
}

// Out of sight behind the last one.
void CodeNumbers::markBox(int box) {
  constexpr float kAway = 2000, kBelow = -114.5f;
  float x = box < std::ssize(images) ? images[box]->LocalPosition().x : kAway;
  image->SetLocalPosition({x, kBelow, 0});
}

}  // namespace citywalk
