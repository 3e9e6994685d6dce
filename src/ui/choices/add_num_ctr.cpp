#include "ui/choices/add_num_ctr.hpp"

#include "host/controls/button.hpp"

namespace citywalk {
HOST_COMPONENT(AddNumCtr);

void AddNumCtr::OnCreate() {
  addBtnGo->GetOrAdd<Button>().onClick.Add(this, [this] { AddBuyNum(1); });
  reduceBtnGo->GetOrAdd<Button>().onClick.Add(this, [this] { AddBuyNum(-1); });
  numInput->onValueChanged.Add(this, &AddNumCtr::typed);
  numInput->onEndEdit.Add(this, [this](const std::string& text) { setWithinLimits(read(text)); });
}

void AddNumCtr::AddBuyNum(int isAdd) { setWithinLimits(static_cast<long long>(Num) + isAdd); }

// Digits that are too many for a number are too much.
long long AddNumCtr::read(const std::string& text) const {
  bool digits =
      !text.empty() && std::ranges::all_of(text, [](char each) { return each >= '0' && each <= '9'; });
  auto number = ParseWhole(text);
  if (!number && digits) number = INT_MAX;
  return number && *number != 0 ? *number : BuyNumMin;
}

// Whoever looks on knows at each digit what counts. Too little stays in the field, as more digits may follow.
void AddNumCtr::typed(const std::string& text) {
  long long number = read(text);
  if (number > BuyNumMax) return setWithinLimits(number);
  int before = std::exchange(lastNum_, static_cast<int>(std::max<long long>(number, BuyNumMin)));
  AddAction(Num = lastNum_, before);
}

void AddNumCtr::setWithinLimits(long long num) {
  Num = static_cast<int>(std::clamp<long long>(num, INT_MIN, INT_MAX));
  if (Num > BuyNumMax) OutOffAction(Num);
  if (Num < BuyNumMin) TooFewAction(Num);
  SetBuyNum(std::max(std::min(Num, BuyNumMax), BuyNumMin));
}

void AddNumCtr::SetBuyNum(int num) {
  int before = lastNum_;
  SetBuyNumAndNoCallback(num);
  AddAction(num, before);
}

void AddNumCtr::SetBuyNumAndNoCallback(int num) {
  Num = lastNum_ = num;
  numInput->SetTextSilently(std::to_string(num));
}

}  // namespace citywalk
