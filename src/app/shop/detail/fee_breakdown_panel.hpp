#pragma once
#include "app/shop/controller/self_guide_package_ctrl.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/scrolling/sheet_panel.hpp"

namespace citywalk {

// A group of the costs, line by line.
class BreakdownItem : public Component {
 public:
  void SetData(const PackageAddingDetail& detail);

 private:
  Ref<Label> Title, AllPrice;
  Ref<ItemList> itemList;
  FIELDS(BreakdownItem, Component, Title, AllPrice, itemList)
};

// What the order costs that is being put together.
class FeeBreakdownPanel : public SheetPanel {
 public:
  void Open();
  void UpdateView();

 private:
  Ref<ItemList> itemList;
  FIELDS(FeeBreakdownPanel, SheetPanel, itemList)
};

}  // namespace citywalk
