#pragma once
#include "app/shop/records/food_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/toggle.hpp"
#include "host/text/label.hpp"
#include "ui/lists/page_table_view.hpp"
#include "ui/media/carousel.hpp"
#include "ui/media/picture_column.hpp"

namespace citywalk {

// A dish: its pictures, shop and rules, what others say of it, and the way to its order. Opened with its id.
class FoodDetailGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void show();
  void showStock(bool any);
  void buy();
  Task<> collect();
  Task<> share();

  Ref<PageTableView> table;  // of comments, below the dish
  Ref<SetCarousel> carouseItem;
  Ref<Label> foodName, buySumLable, category, storeName, adressName, openTime, detailContent, ruleContent,
      comment, buyMoney, oldMoney;
  Ref<ItemList> labels;
  Ref<Toggle> collectBtn;
  Ref<citywalk::Node> buyBtn, unBuyBtn, noStockBtn, shareBtn, noticeView;
  Ref<PictureColumn> notice;
  FIELDS(FoodDetailGui, BaseGui, table, carouseItem, foodName, buySumLable, category, storeName, adressName,
         openTime, detailContent, ruleContent, comment, buyMoney, oldMoney, labels, collectBtn, buyBtn,
         unBuyBtn, noStockBtn, shareBtn, noticeView, notice)
  FoodDetailDto foodDetail;
};

}  // namespace citywalk
