#pragma once
#include "app/shop/records/package_tour_dto.hpp"
#include "framework/screens/base_component.hpp"
#include "host/controls/toggle.hpp"
#include "host/text/label.hpp"

namespace citywalk {

struct SortButton {
  PackageTourConditionSortType Sort{};
  Ref<citywalk::Toggle> Toggle;
  Ref<Label> Text;
};
BOOST_DESCRIBE_STRUCT(SortButton, (), (Sort, Toggle, Text))

// A menu over a list: the ways in which it can be sorted.
class SelfGuidePackageSortView : public BaseComponent {
 public:
  using Sorted = Callback<PackageTourConditionSortType, const std::string&>;  // the menu's text for it
  Sorted SetSortDefualtAndRefresh;                                            // the visitor has chosen
  Sorted SetConditionCallback;  // the first one was set without them

  void Show();
  void Hide();
  void Reset();
  void SetDefault() { choose(SetSortDefualtAndRefresh); }
  void SetConditionDefault() { choose(SetConditionCallback); }

  void OnCreate() override;

 private:
  void choose(const Sorted& told);
  void turnArrows(float degrees);

  std::vector<SortButton> categoryBtns;
  Ref<Node> maskGo, arrow, arrow2;
  FIELDS(SelfGuidePackageSortView, BaseComponent, categoryBtns, maskGo, arrow, arrow2)
};

}  // namespace citywalk
