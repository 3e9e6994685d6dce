#pragma once
#include "app/ar/cards/figure_set_meal_item_panel.hpp"
#include "app/ar/cards/figure_setmeal_view.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/scroll_area.hpp"

namespace citywalk {

// A set of cards, and the card that has just been won for it. Opened with
//   [a line of the visitor, and perhaps a card, its point, whether it counts as won],
//   [-1, a card, its point, the line, whether it counts as won], or
//   [-100 less the line, the visitor's package, the package] to look at a set that isn't chosen.
class SetmealDetailGui : public BaseGui {
 public:
  inline static Ref<SetmealDetailGui> Instance;

  void Init() override;
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearEnd() override;
  void OnDisappearStart() override;
  Task<> RefreshData(Scope& opening);
  bool Reveals() const { return exploreId_ != 0; }  // the page of a new card is about to come

  int packageId = 0, apitag = 0;  // 0: a line of the visitor, 1: one that anybody can take
  int user_travel_package_id = 0, travel_package_id = 0;
  int OwnLine = 0;  // the visitor's, whose set was shown last

 private:
  Task<> reveal(Scope& opening);

  Ref<ScrollArea> scrollView;
  Ref<FigureSetmealView> setmealView;
  Ref<FigureSetMealItemPanel> figureSetMealView;
  Ref<Label> nameCollection;
  Ref<Node> allBtn, roleBtn, shareBtn;
  FIELDS(SetmealDetailGui, BaseGui, scrollView, setmealView, figureSetMealView, nameCollection, allBtn,
         roleBtn, shareBtn)
  int figureId_ = 0, exploreId_ = 0;  // a card that has just been won, and where
  bool isExperience_ = false, preview_ = false;
  SharedSetMeal setmeal_;
};

}  // namespace citywalk
