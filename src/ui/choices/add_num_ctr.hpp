#pragma once
#include "host/base/event.hpp"
#include "host/controls/input_field.hpp"

namespace citywalk {

// A quantity: typed, or changed by one with each tap, however quick, on a button.
class AddNumCtr : public Component {
 public:
  void AddBuyNum(int isAdd);
  void SetBuyNum(int num);  // as it is, whatever the limits
  void SetBuyNumAndNoCallback(int num);
  void Reset() { SetBuyNum(BuyNumMin); }

  int Num = 1;
  Callback<int, int> AddAction;  // the new quantity and the one before
  Callback<int> OutOffAction;    // more than there may be; it may change the limits
  Callback<int> TooFewAction;    // less than there must be

  Ref<InputField> numInput;
  Ref<Node> addBtnGo, reduceBtnGo;
  int BuyNumMin = 1, BuyNumMax = 1000;
  FIELDS(AddNumCtr, Component, numInput, addBtnGo, reduceBtnGo, BuyNumMin, BuyNumMax)

  void OnCreate() override;

 private:
  void setWithinLimits(long long num);
  long long read(const std::string& text) const;
  void typed(const std::string& text);
  int lastNum_ = 0;
};

}  // namespace citywalk
