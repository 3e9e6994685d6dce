/*
 * Works out its answers from the item lists afresh at each call, so there is no stored count to
 * keep in step.
 */
#include "app/shop/records/package_tour_record_dto.hpp"

#include <algorithm>

namespace citywalk {

// An empty list gives true, as all_of holds for no elements; isCoupon() is what rules that case
// out.
bool UserPackageItemCoupon::haveStore() const {
  return coupon_goods &&
         std::ranges::all_of(*coupon_goods, [](auto& good) { return good.store.has_value(); });
}

bool UserPackageItem::isCoupon() const {
  return type != UserPackageItemType::Member && coupon && coupon->coupon_goods &&
         !coupon->coupon_goods->empty();
}

int PackageTourRecordDto::used_count() const {
  return static_cast<int>(
      std::ranges::count(user_package_items, UserPackageItemStatus::Used, &UserPackageItem::is_use));
}

// Gives the first match in list order, as a pointer into user_package_items that a change to the
// vector can invalidate.
const UserPackageItem* PackageTourRecordDto::UnUseMemberItem() const {
  for (auto& item : user_package_items)
    if (item.type == UserPackageItemType::Member && item.is_use == UserPackageItemStatus::UnUse) return &item;
  return nullptr;
}

}  // namespace citywalk
