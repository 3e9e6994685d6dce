/*
 * Models the contents of a bought package as items that can hold goods, a coupon or neither, since
 * both are optional. The questions an item answers pass from it to its coupon and on to the
 * coupon's goods, and a missing link on the way gives false. The type field is separate from those
 * optionals, so it doesn't prove that either is filled.
 */
#pragma once
#include <boost/describe.hpp>
#include <optional>
#include <string>
#include <vector>

#include "framework/utils/enum_extension.hpp"

namespace citywalk {

// What a bought package contains: the guide's service, or goods and coupons.

enum class UserPackageItemType { Member, Other };
// UnUse is 0, so an item whose state was never filled in counts as unused.
enum class UserPackageItemStatus { UnUse, Used, Expired };
constexpr auto Descriptions(UserPackageItemStatus) {
  using enum UserPackageItemStatus;
  return EnumTexts<UserPackageItemStatus>({{UnUse, "未使用"}, {Used, "已使用"}, {Expired, "已过期"}});
}

struct UserPackageItemGoodPlace {
  int id = 0;
};
BOOST_DESCRIBE_STRUCT(UserPackageItemGoodPlace, (), (id))

struct UserPackageItemGoodExplore {
  int explore_id = 0;
};
BOOST_DESCRIBE_STRUCT(UserPackageItemGoodExplore, (), (explore_id))

struct UserPackageItemGood {
  int id = 0;
  std::string name;
  int place_id = 0;
  // Test this optional before use; place_id beside it is a plain number that starts at 0.
  std::optional<UserPackageItemGoodPlace> place;
  std::optional<UserPackageItemGoodExplore> place_explore;
};
BOOST_DESCRIBE_STRUCT(UserPackageItemGood, (), (id, name, place_id, place, place_explore))

struct UserPackageItemCouponStore {
  int id = 0;
  std::string name;
  int public_place_id = 0;  // on the map
};
BOOST_DESCRIBE_STRUCT(UserPackageItemCouponStore, (), (id, name, public_place_id))

struct UserPackageItemCouponGood {
  int goods_id = 0;
  std::string name, unit;
  bool isUse = false;
  // One of the goods without a store is enough to make the coupon's haveStore() false.
  std::optional<UserPackageItemCouponStore> store;  // where it is redeemed
  std::string desc;
};
BOOST_DESCRIBE_STRUCT(UserPackageItemCouponGood, (), (goods_id, name, unit, isUse, store, desc))

struct UserPackageItemCoupon {
  int coupon_id = 0;
  std::string name, unit;
  // Absent and empty differ: haveStore() is false for an absent list and true for an empty one.
  std::optional<std::vector<UserPackageItemCouponGood>> coupon_goods;

  bool haveStore() const;  // each of the goods is redeemed at a merchant's
};
BOOST_DESCRIBE_STRUCT(UserPackageItemCoupon, (), (coupon_id, name, unit, coupon_goods))

struct UserPackageItem {
  int id = 0, user_package_id = 0;
  int user_package_item_id = 0;  // by which its codes are asked for
  int num = 0;
  UserPackageItemType type{};
  // Has three values in spite of its name: compare it with an enumerator, as Expired is neither
  // UnUse nor Used.
  UserPackageItemStatus is_use{};
  std::optional<UserPackageItemGood> goods;
  std::optional<UserPackageItemCoupon> coupon;

  // True for an item not of type Member whose coupon has at least one of the goods.
  bool isCoupon() const;
  // Looks at the coupon alone and not at type, so it doesn't replace isCoupon().
  bool haveStore() const { return coupon && coupon->haveStore(); }
};
BOOST_DESCRIBE_STRUCT(UserPackageItem, (),
                      (id, user_package_id, user_package_item_id, num, type, is_use, goods, coupon))

}  // namespace citywalk
