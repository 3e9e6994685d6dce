#include "app/shop/store/package_store_next_gui.hpp"

#include "app/main/main_footer.hpp"
#include "app/shop/controller/self_guide_package_ctrl.hpp"
#include "app/shop/store/self_guide_packge_item.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(PackageStoreNextGui);

void PackageStoreNextGui::Init() {
  BaseGui::Init();
  for (auto [button, page] : {std::pair("SelectAreaBtn", "ChangeCityGui"),
                              {"SearchSetMealBtn", "SearchPackageGui"},
                              {"OtherCityBtn", "ChangeCityGui"}})
    OnClick(
        button, [page] { GuiManager::Instance->Open(page); }, "Click");
  OnClick(
      "LinesBtn", [] { MainFooter::LeadToLines(); }, "Click");
  OnClick(
      "PhoneBtn", [] { TipManager::Instance->ShowMessagePanel(); }, "Click");
  OnClick("ScreeningBtn", {this, [this] { ScreeningView->Show(); }});
  ScreeningView->RefreshView = {this, &PackageStoreNextGui::screen};

  using enum PackageTourConditionSortType;
  for (auto [toggle, type] : {std::pair(byDefault, Default), {bySales, SaleNum}, {byReviews, GoodRreview}})
    toggle->onValueChanged.Add(this, [this, type](bool on) {
      if (on) sort(type);
    });
  togglePanel->OnClick = {this, &PackageStoreNextGui::showPackages};
  AddObserver(NotificationName::Package_RefreshWhenChangeCity, {this, &PackageStoreNextGui::changeCity});
}

Task<> PackageStoreNextGui::OnInitDataStart(Scope& opening) {
  condition_ = {.is_recom = -1};
  byDefault->SetIsOnSilently(true);
  co_await refreshCondition(opening);
  co_await BaseGui::OnInitDataStart(opening);
}

void PackageStoreNextGui::changeCity() {
  if (IsOpened) refreshCondition(Opening());
}

Task<> PackageStoreNextGui::refreshCondition(Scope& opening) {
  auto& lbs = *LBSService::Instance;
  currentArea->SetText(co_await lbs.UsualCityName());
  condition_.city = lbs.CityCode();
  auto conditions = co_await SelfGuideTourService::Instance->GetPackageCondition();
  ScreeningView->Init(SelfGuideTourService::PackagePlay, conditions.value_or(std::vector<ConditionData>()));
  int area = lbs.CurrCityScenic() ? lbs.CurrCityScenic()->id : 0;
  auto categories = co_await SelfGuideTourService::Instance->GetCategorys(area);
  bool any = categories && !categories->empty();
  togglePanel->node().SetActive(any);
  waterFlowView->node().SetActive(any);
  sorting->SetActive(any);
  empty->SetActive(!any);
  if (!any) co_return showCity(opening);
  togglePanel->Fill(*categories, &CategoryInfo::name, &CategoryInfo::id);
  togglePanel->Choose(0);
}

void PackageStoreNextGui::showCity(Scope& opening) {
  const SharedCity& city = LBSService::Instance->CurrCityCode();
  cityImage->node().SetActive(city && !city->image.empty());
  if (city) pictures_.Show(opening, city->image, cityImage);
}

void PackageStoreNextGui::sort(PackageTourConditionSortType type) {
  condition_.sort = type;
  showPackages();
}

void PackageStoreNextGui::screen(const SelfGuideScreeningView::Choices& choices) {
  condition_.theme = choices.at("theme_play");
  condition_.crowd = choices.at("crowd_play");
  condition_.date = choices.at("play_date");
  showPackages();
}

void PackageStoreNextGui::showPackages() {
  if (togglePanel->Current() < 0) return;
  condition_.category_id = std::atoi(togglePanel->GetCurView().ExtraData.c_str());
  auto fetch = [condition = condition_](int page, int limit) mutable {
    condition.page = page;
    condition.limit = limit;
    return SelfGuidePackageCtrl::Instance->LoadData(condition);
  };
  waterFlowView->Show(fetch, &SelfGuidePackgeItem::Show);
}

}  // namespace citywalk
