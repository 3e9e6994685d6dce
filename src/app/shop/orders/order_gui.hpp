#pragma once
#include "app/shop/records/order_dto.hpp"
#include "framework/screens/base_gui.hpp"
#include "ui/choices/toggle_group_panel.hpp"

namespace citywalk {

// The user's orders, with a tab for those that wait for something: [the OrderType to begin with].
class OrderGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;

 private:
  void showTab(int position);

  Ref<ToggleGroupPanel> togglePanel;
  Ref<PageTableView> orders;
  FIELDS(OrderGui, BaseGui, togglePanel, orders)
};

}  // namespace citywalk
