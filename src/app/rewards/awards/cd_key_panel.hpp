#pragma once
#include "app/shop/records/order_dto.hpp"
#include "host/controls/scroll_area.hpp"
#include "host/drawing/image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A code that came with an order. A tap copies it until it's used.
class SingleCdKey : public Component {
 public:
  void InitSingleCdKey(int index, const Exchange& code);

  void OnCreate() override;

 private:
  void copy();

  Ref<Label> cdKey, buttonText;
  Ref<Node> button, btn02, btn03;  // to copy it, and exchanged
  Color even, odd;                 // grounds of the rows
  FIELDS(SingleCdKey, Component, cdKey, buttonText, button, btn02, btn03, even, odd)
  int isUse_ = 0;
};

// The codes of an order.
class CdKeyPanel : public Component {
 public:
  void InitCdKeyPanel(const std::string& orderNo);

  void OnCreate() override;

 private:
  Task<> load(Scope& loading, std::string orderNo);

  Ref<Label> title;
  Ref<ScrollArea> scrollRect;
  Ref<ItemList> cdKeyList;
  float around = 0;  // the rows, which give it its height
  FIELDS(CdKeyPanel, Component, title, scrollRect, cdKeyList, around)
  std::string orderNo_;
  Scope loading_{*this};
};

}  // namespace citywalk
