#pragma once
#include "app/shop/records/food_dto.hpp"
#include "app/shop/store/self_guide_screening_view.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"
#include "ui/choices/toggle_group_panel.hpp"

namespace citywalk {

// A dish in a list. A tap leads to its page.
class FineFoodItem : public Component {
 public:
  void SetData(const SharedFood& food, Scope& filling);

 private:
  Ref<Image> icon;
  Ref<Label> title, price, saleNum, supplierText;
  Ref<citywalk::Node> recommendGo, hotGo;
  Ref<ItemList> labelList;
  FIELDS(FineFoodItem, Component, icon, title, price, saleNum, supplierText, recommendGo, hotGo, labelList)
  Texture2DCacheTools::Names cachedTextures_;
};

// What can be eaten in the current city: by kind and area, in three orders.
class FineFoodGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Task<> refreshCity(Scope& showing);
  void refreshFoodList();

  Ref<Label> currentArea;
  Ref<ToggleGroupPanel> typeList, sorts;
  Ref<citywalk::Node> screeningSign;  // an area is chosen
  Ref<SelfGuideScreeningView> screeningView;
  Ref<PageTableView> waterFlowView;
  FIELDS(FineFoodGui, BaseGui, currentArea, typeList, sorts, screeningSign, screeningView, waterFlowView)
  FoodListParamsDto parameters;
  std::vector<CategoryInfo> categories_;
  Scope city_{*this};
};

}  // namespace citywalk
