#pragma once
#include "app/shop/food/fine_food_gui.hpp"

namespace citywalk {

// The food vouchers of the city, one kind at a time: [the kind to begin with, a scenic area].
class FineFoodCategoryGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Task<> loadKinds();
  void refresh();

  Ref<ToggleGroupPanel> togglePanel, sortView;
  Ref<PageTableView> waterFlowView;
  FIELDS(FineFoodCategoryGui, BaseGui, togglePanel, sortView, waterFlowView)
  FoodListParamsDto parameters_;
};

}  // namespace citywalk
