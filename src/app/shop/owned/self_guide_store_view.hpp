#pragma once
#include "app/shop/records/package_tour_record_dto.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A merchant who takes a coupon. A tap shows them on the map once the package's line is open there.
class SelfGuideStoreItem : public Component {
 public:
  void Show(const UserPackageItemCouponGood& good, const PackageTourRecordDto& package);

  void OnCreate() override;

 private:
  Routine tapped();
  void openLine();

  Ref<Node> isUse;
  Ref<Label> NameText;
  FIELDS(SelfGuideStoreItem, Component, isUse, NameText)
  int publicPlaceId_ = 0;
  PackageTourRecordDto package_;
};

// The merchants of a coupon, hidden when it needs none.
class SelfGuideStoreView : public Component {
 public:
  void Show(const std::vector<UserPackageItemCouponGood>& goods, const PackageTourRecordDto& package);
};

}  // namespace citywalk
