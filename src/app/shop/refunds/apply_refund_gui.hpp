#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/controls/toggle.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// Why goods are given back: [the order's number, the amount, the ids of the goods]. The server takes no
// applications yet; customer service does.
class ApplyRefundGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;

 private:
  void submit();

  Ref<Label> price;
  Ref<ToggleGroup> reasons;  // also their list
  FIELDS(ApplyRefundGui, BaseGui, price, reasons)
};

}  // namespace citywalk
