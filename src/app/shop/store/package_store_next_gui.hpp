#pragma once
#include "app/shop/records/package_tour_dto.hpp"
#include "app/shop/store/self_guide_screening_view.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/toggle.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/choices/toggle_group_panel.hpp"

namespace citywalk {

// All packages of the current city, by category, sorted and screened. Without categories there is nothing to
// list: then it leads on to the home of tours and to other cities.
class PackageStoreNextGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Task<> refreshCondition(Scope& opening);
  void changeCity();
  void showCity(Scope& opening);
  void sort(PackageTourConditionSortType type);
  void screen(const SelfGuideScreeningView::Choices& choices);
  void showPackages();

  Ref<ToggleGroupPanel> togglePanel;
  Ref<PageTableView> waterFlowView;
  Ref<SelfGuideScreeningView> ScreeningView;
  Ref<Label> currentArea;
  Ref<Toggle> byDefault, bySales, byReviews;
  Ref<Node> sorting, empty;
  Ref<RawImage> cityImage;
  FIELDS(PackageStoreNextGui, BaseGui, togglePanel, waterFlowView, ScreeningView, currentArea, byDefault,
         bySales, byReviews, sorting, empty, cityImage)
  Texture2DCacheTools::Names pictures_;
  PackageTourConditionDto condition_;
};

}  // namespace citywalk
