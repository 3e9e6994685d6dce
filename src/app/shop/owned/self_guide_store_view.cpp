#include "app/shop/owned/self_guide_store_view.hpp"

#include "app/lines/choosing/choose_wharf_gui.hpp"
#include "app/town/area/lbs_service.hpp"
#include "app/town/area/place_service.hpp"
#include "app/town/area/public_place_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "app/town/records/click_poi_dto.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(SelfGuideStoreItem);
HOST_COMPONENT(SelfGuideStoreView);

void SelfGuideStoreItem::OnCreate() { OnTap(*this, node(), {this, &SelfGuideStoreItem::tapped}); }

void SelfGuideStoreItem::Show(const UserPackageItemCouponGood& good, const PackageTourRecordDto& package) {
  package_ = package;
  publicPlaceId_ = good.store->public_place_id;
  NameText->SetText(good.name);
  isUse->SetActive(good.isUse);
}

Routine SelfGuideStoreItem::tapped() {
  if (!LineService::Instance->IsLineChoose(package_.user_line_id))
    co_return TipManager::Instance->ShowNewPop1(
        {.message = "<size=25>开启当前路线行程，才可查看商家位置</size>",
         .title = GeneralText::PopTitle1,
         .ok = "开启",
         .okAction = {this, &SelfGuideStoreItem::openLine}});
  BusyHold busy({0});
  LBSService& areas = *LBSService::Instance;
  bool here = areas.SelfCityScenic(package_.scenic_id);
  if (!here && !co_await areas.SetCityScenic(package_.city, package_.scenic_id, {}, Routines())) co_return;
  auto type = co_await PublicPlaceService::Instance->GetPublicPlaceTypeByPlaceId(publicPlaceId_);
  if (!PlaceService::PublicPlaceTypeToPlaceType.contains(type)) {
    LogError("PublicPlaceId = {} ,publicPlaceType = {}", publicPlaceId_, static_cast<int>(type));
    bool known = (co_await PublicPlaceService::Instance->GetPublicPlaces()).has_value();
    co_return TipManager::Instance->Toast(known ? "地图上还没有这家店" : GeneralText::NetFailTip);
  }
  ClickPoi(PointType::PublicPlace, publicPlaceId_);
}

void SelfGuideStoreItem::openLine() {
  const UserPackageItem* service = package_.UnUseMemberItem();
  GuiManager::Instance->Open<ChooseWharfGui>({package_, service ? service->user_package_item_id : 0});
}

void SelfGuideStoreView::Show(const std::vector<UserPackageItemCouponGood>& goods,
                              const PackageTourRecordDto& package) {
  std::vector<UserPackageItemCouponGood> taken;
  std::ranges::copy_if(goods, std::back_inserter(taken), [](auto& good) { return good.store.has_value(); });
  node().SetActive(!taken.empty());
  Get<ItemList>()->Fill(taken, [&](const UserPackageItemCouponGood& good, Node& row) {
    row.Get<SelfGuideStoreItem>()->Show(good, package);
  });
}

}  // namespace citywalk
