#pragma once
#include "app/rewards/sharing/third_share_gui.hpp"
#include "app/shop/records/food_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/choices/toggle_group_panel.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/media/carousel.hpp"
#include "ui/scrolling/sheet_panel.hpp"

namespace citywalk {

// The page of a food voucher: [its id].
class FoodDetailGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override;

 private:
  void show(Scope& opening);
  void openNotice();
  void showButtons(int stock);
  void choose(int tab);
  void buy();
  Task<> collect(bool favourite);
  Task<> share();

  Ref<SetCarousel> carouseItem;
  Ref<ToggleGroupPanel> tabs;
  Ref<Node> product;
  Ref<PageTableView> comments;
  Ref<Label> commentTitle, commentTitleOn, foodName, buySumLable, category, detailContent, ruleContent;
  Ref<Label> storeName, openTime, adressName, photoStr, buyMoney, oldMoney;
  Ref<ItemList> labels;
  Ref<RawImage> contentImage, noticeImage;
  Ref<Toggle> collectBtn;
  Ref<Node> kind, buyBtn, unBuyBtn, noStockBtn, shareBtn, noticeBtn;
  Ref<SheetPanel> notice;
  FIELDS(FoodDetailGui, BaseGui, carouseItem, tabs, product, comments, commentTitle, commentTitleOn, foodName,
         buySumLable, category, detailContent, ruleContent, storeName, openTime, adressName, photoStr,
         buyMoney, oldMoney, labels, contentImage, noticeImage, collectBtn, kind, buyBtn, unBuyBtn,
         noStockBtn, shareBtn, noticeBtn, notice)
  FoodDetailDto food_;
  Ref<ThirdShareGui> thirdShareGui_;
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
