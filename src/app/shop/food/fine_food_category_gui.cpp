#include "app/shop/food/fine_food_category_gui.hpp"

#include "app/shop/service/self_guide_tour_service.hpp"
#include "framework/kernel/bus_names.hpp"

namespace citywalk {
HOST_COMPONENT(FineFoodCategoryGui);

void FineFoodCategoryGui::Init() {
  BaseGui::Init();
  togglePanel->OnClick = {this, [this](int) {
                            int wanted = atoi(togglePanel->GetCurView().ExtraData.c_str());
                            if (std::exchange(parameters_.cate_id, wanted) != wanted) refresh();
                          }};
  sortView->OnClick = {this, [this](int sort) {
                         parameters_.sort = FineFoodGui::kSorts[sort];
                         refresh();
                       }};
  sortView->Init();
  AddObserver(NotificationName::Package_RefreshWhenChangeCity, {this, [this](const Args&) {
                                                                  if (!IsOpened) return;
                                                                  parameters_.city_id =
                                                                      LBSService::Instance->CityCode();
                                                                  refresh();
                                                                  loadKinds();
                                                                }});
}

Task<> FineFoodCategoryGui::OnInitDataStart(Scope& opening) {
  parameters_ = {.scenic_id = args.Get<int>(1),
                 .city_id = LBSService::Instance->CityCode(),
                 .cate_id = args.Get<int>(0)};
  sortView->Choose(0);
  co_await loadKinds();
  co_await BaseGui::OnInitDataStart(opening);
}

// Without the server's kinds there are no tabs.
Task<> FineFoodCategoryGui::loadKinds() {
  std::string kind = std::to_string(parameters_.cate_id);
  auto kinds = co_await SelfGuideTourService::Instance->GetCategorysByType(FineFoodGui::kFood, 100);
  if (!kinds) co_return;
  togglePanel->Fill(
      *kinds, [](auto& each) { return each->name; }, [](auto& each) { return each->id; });
  togglePanel->ChooseTypeByExtraData(kind);
}

void FineFoodCategoryGui::refresh() { FineFoodGui::ShowFood(*waterFlowView, parameters_); }

}  // namespace citywalk
