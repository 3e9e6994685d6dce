#pragma once
#include "app/shop/records/food_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/choices/toggle_group_panel.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/page_table_view.hpp"
#include "ui/scrolling/sheet_panel.hpp"

namespace citywalk {

// A food voucher in a list.
class FineFoodItem : public Component {
 public:
  void SetData(const SharedFood& food, Scope& filling);

 private:
  Ref<RawImage> icon;
  Ref<Label> title, price, saleNum, supplierText;
  Ref<Node> recommendGo, hotGo;
  Ref<ItemList> labelList;
  FIELDS(FineFoodItem, Component, icon, title, price, saleNum, supplierText, recommendGo, hotGo, labelList)
  Texture2DCacheTools::Names cachedTextures_;
};

// The food vouchers of a city, by kind, order and area.
class FineFoodGui : public BaseGui {
 public:
  static constexpr int kFood = 1;  // among the kinds of categories
  static constexpr PackageTourConditionSortType kSorts[] = {PackageTourConditionSortType::Default,
                                                            PackageTourConditionSortType::SaleNum,
                                                            PackageTourConditionSortType::GoodRreview};
  static void ShowFood(PageTableView& list, const FoodListParamsDto& parameters);

  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void showCity();
  Task<> loadChoices(Scope& choices);
  void refresh();

  Ref<Label> currentArea, screeningText;
  Ref<ToggleGroupPanel> typeList, sortView;
  Ref<ItemList> areas;  // to choose from
  Ref<SheetPanel> screeningView;
  Ref<PageTableView> waterFlowView;
  FIELDS(FineFoodGui, BaseGui, currentArea, screeningText, typeList, sortView, areas, screeningView,
         waterFlowView)
  std::vector<CategoryInfo> categories_;
  Scope choices_{*this};  // of the latest city
  FoodListParamsDto parameters_;
};

}  // namespace citywalk
