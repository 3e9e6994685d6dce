#pragma once
#include "app/shop/records/order_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A line of an order, a refund or a present: the goods with their picture.
class OrderGoodItem : public Component {
 public:
  void Show(const std::string& image, const std::string& name, const std::string& price, int number,
            Scope& filling);

 private:
  Ref<RawImage> Icon;
  Ref<Label> PriceText, NameText, SumText;
  FIELDS(OrderGoodItem, Component, Icon, PriceText, NameText, SumText)
  Texture2DCacheTools::Names pictures_;
};

// An order in the list.
class OrderItem : public Component {
 public:
  void SetData(const SharedOrder& order);

 private:
  void review();

  Ref<Label> OrderNoText, StateText, TimeText, SumText;
  Ref<Node> ButtonRect, CancelBtnGo, PayBtnGo, AppraisalsBtnGo;
  Ref<citywalk::ItemList> ItemList;
  FIELDS(OrderItem, Component, OrderNoText, StateText, TimeText, SumText, ButtonRect, CancelBtnGo, PayBtnGo,
         AppraisalsBtnGo, ItemList)
  SharedOrder order_;
};

}  // namespace citywalk
