#include "app/shop/owned/self_guide_entry_view.hpp"

#include "app/shop/service/self_guide_tour_service.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(SelfGuideEntryViewItem);
HOST_COMPONENT(SelfGuideEntryView);

void SelfGuideEntryViewItem::Show(const TravelPackage& package, bool first, Scope& filling) {
  bool named = !package.name.empty();
  HotGo->SetActive(first && !named);
  NewGo->SetActive(first && named);
  NumView->SetActive(named);
  ItemName->SetText(fmt::format("X {}", package.package_num));
  pictures_.Show(filling, package.icon, Icon);
}

void SelfGuideEntryView::OnCreate() {
  OnTap(*this, node(), [] { GuiManager::Instance->Open("PlayToBeUsedGui"); });
  OnTap(*this, *arrowGo, {this, &SelfGuideEntryView::ShowAll});
}

void SelfGuideEntryView::OnEnable() {
  isShowAll_ = false;
  fold();
}

void SelfGuideEntryView::ShowAll() {
  isShowAll_ = !isShowAll_;
  fold();
}

void SelfGuideEntryView::fold() {
  node().SetHeight(topView->Height() + rowHeight * (isShowAll_ ? dataCount_ : 1));
  arrowGo->SetRotation(isShowAll_ ? 180 : 0);
}

Task<> SelfGuideEntryView::LoadData() {
  if (auto packages = co_await SelfGuideTourService::Instance->GetTravelPackages()) Show(*packages);
}

void SelfGuideEntryView::Show(const std::vector<std::shared_ptr<TravelPackage>>& packages) {
  constexpr size_t kMost = 3;
  std::span shown(packages.begin(), std::min(packages.size(), kMost));
  dataCount_ = static_cast<int>(shown.size());
  items->Fill(shown, [&](const std::shared_ptr<TravelPackage>& package, Node& row, Scope& filling) {
    row.Get<SelfGuideEntryViewItem>()->Show(*package, package == shown.front(), filling);
  });
  arrowGo->SetActive(dataCount_ > 1 && !shown.front()->name.empty());
  fold();
}

}  // namespace citywalk
