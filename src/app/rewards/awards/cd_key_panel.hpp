#pragma once
#include "app/shop/records/order_dto.hpp"
#include "host/controls/scroll_area.hpp"
#include "host/drawing/image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A code that an order has brought. A tap copies it while it can still be used.
class SingleCdKey : public Component {
 public:
  void InitSingleCdKey(int index, const Exchange& code);

 private:
  Ref<Label> cdKey, buttonText;
  Ref<citywalk::Node> button, btn02, btn03;  // to copy; used
  Ref<Image> bg;
  Color even, odd;  // of the rows
  FIELDS(SingleCdKey, Component, cdKey, buttonText, button, btn02, btn03, bg, even, odd)
};

// All codes of an order.
class CdKeyPanel : public Component {
 public:
  Task<> InitCdKeyPanel(std::string orderNo);

 private:
  Ref<Label> title;
  Ref<ScrollArea> scrollRect;
  Ref<ItemList> cdKeyList;
  FIELDS(CdKeyPanel, Component, title, scrollRect, cdKeyList)
};

}  // namespace citywalk
