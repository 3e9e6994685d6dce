#pragma once
#include "app/shop/orders/order_item.hpp"
#include "app/shop/records/received_package.hpp"
#include "ui/lists/irregular_table_view_cell.hpp"

namespace citywalk {

// A package that came as a present or with a code, and what can be done with it.
class ReceivePackageItem : public IrregularTableViewCell {
 public:
  using BaseComponent::SetData;
  void SetData(const SharedReceived& package, Scope& filling);

  void OnCreate() override;

 private:
  Ref<Label> itemNameText, stateText, timeText, fromTypeText;
  Ref<OrderGoodItem> good;
  Ref<Node> useBtnGo, sendBtnGo, sendBtn2Go;
  FIELDS(ReceivePackageItem, IrregularTableViewCell, itemNameText, stateText, timeText, fromTypeText, good,
         useBtnGo, sendBtnGo, sendBtn2Go)
  SharedReceived dto_;
};

}  // namespace citywalk
