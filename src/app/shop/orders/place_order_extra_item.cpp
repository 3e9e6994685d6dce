#include "app/shop/orders/place_order_extra_item.hpp"

#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(PlaceOrderExtraItem);
HOST_COMPONENT(PayDescGui);

void PlaceOrderExtraItem::OnCreate() {
  OnTap(*this, *OnToggle, {this, [this] {
                             IsAddToggle->SetIsOn(!IsAddToggle->IsOn());
                             NumInput->Reset();
                           }});
  OnTap(*this, node(), {this, [this] { OnClick(); }});
  IsAddToggle->onValueChanged.Add(this, [this](bool added) {
    NumInput->node().SetActive(added);
    OnToggleValueChanged(added);
  });
}

}  // namespace citywalk
