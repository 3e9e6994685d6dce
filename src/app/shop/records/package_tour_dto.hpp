#pragma once
#include <optional>

#include "app/shop/records/master_info.hpp"

namespace citywalk {

enum class PackageType { Normal = 0, Company = 1, Experience = 3 };
enum class PackageTourConditionSortType {
  Default,
  SaleNum,
  AscendingOrder,
  DescendingOrder,
  GoodRreview,
  None = 100
};
BOOST_DESCRIBE_ENUM(PackageTourConditionSortType, Default, SaleNum, AscendingOrder, DescendingOrder,
                    GoodRreview, None)
enum class PackageTourDetailType { Package, Coupon, Ticket };

// Which packages a list asks for; 0 stands for all.
struct PackageTourConditionDto {
  std::string city;
  int scenic = 0, category_id = 0;
  int is_recom = 0;  // -1: the others too
  PackageTourConditionSortType sort{};
  int limit = 0, page = 0;
  int supplier = 0, theme = 0, crowd = 0, date = 0;
};

struct PackageSupplier {
  int id = 0;
  std::string name;
};
BOOST_DESCRIBE_STRUCT(PackageSupplier, (), (id, name))

// A package in a list. Prices are in yuan.
struct PackageTourDto {
  int id = 0;
  PackageType goods_type{};
  std::string formula, title, name, image, market_price, intro;
  int sale_num = 0;
  float price = 0, min_price = 0;
  bool is_recom = false, is_hot = false;
  std::vector<std::string> tag;
  std::optional<PackageSupplier> supplier;
  SharedMaster talent;
};
BOOST_DESCRIBE_STRUCT(PackageTourDto, (),
                      (id, goods_type, formula, title, name, image, market_price, intro, sale_num, price,
                       min_price, is_recom, is_hot, tag, supplier, talent))
using SharedPackageTour = std::shared_ptr<PackageTourDto>;

// One of the forms in which a package is sold.
struct ChildPackage {
  int id = 0, goods_id = 0;
  std::string name;
  int stock = 0;
  float price = 0;
  bool First = false;  // in the list that shows it
};
BOOST_DESCRIBE_STRUCT(ChildPackage, (), (id, goods_id, name, stock, price))

// A package as its own page tells of it.
struct PackageTourInfoDto {
  int id = 0;
  std::optional<int> talent_id;
  std::string name;
  float price = 0, min_price = 0;
  std::string formula, supplier_name, market_price, title, intro, image;
  std::vector<std::string> tag;
  int sale_num = 0, expire_day = 0;
  bool is_user_favorite = false;
  int travel_package_id = 0, comment_count = 0;
  std::string duration, use_rule;
  bool is_sale = false;
  std::string notice;
  std::vector<std::string> outline_image, package_use_image;
  std::string package_use;
  std::vector<std::string> gallery;
  std::string tips;
  std::vector<std::string> travel_package_image;
  int stock = 0;
  std::string suggestion;
  std::optional<std::vector<ChildPackage>> child_package;

  std::string GoodIds() const;  // of its variants: "12,7,30"
  const ChildPackage* Child(int id) const;
};
BOOST_DESCRIBE_STRUCT(PackageTourInfoDto, (),
                      (id, talent_id, name, price, min_price, formula, supplier_name, market_price, title,
                       intro, image, tag, sale_num, expire_day, is_user_favorite, travel_package_id,
                       comment_count, duration, use_rule, is_sale, notice, outline_image, package_use_image,
                       package_use, gallery, tips, travel_package_image, stock, suggestion, child_package))
using SharedPackageInfo = std::shared_ptr<PackageTourInfoDto>;

// What a variant contains

struct PackageTourDetailGoodPlace {
  int id = 0;
  std::string name, address;
};
BOOST_DESCRIBE_STRUCT(PackageTourDetailGoodPlace, (), (id, name, address))

struct PackageTourDetailGoodPlaceExplore {
  int explore_id = 0;
};
BOOST_DESCRIBE_STRUCT(PackageTourDetailGoodPlaceExplore, (), (explore_id))

struct PackageTourDetailGoodStore {
  int id = 0;
  std::string address;
  int public_place_id = 0;
};
BOOST_DESCRIBE_STRUCT(PackageTourDetailGoodStore, (), (id, address, public_place_id))

struct PackageTourDetailGood {
  int id = 0;
  std::string name, unit;
  std::vector<std::string> tag, gallery;
  std::string desc;
  std::optional<PackageTourDetailGoodPlace> place;
  std::optional<PackageTourDetailGoodPlaceExplore> place_explore;
  std::optional<PackageTourDetailGoodStore> store;  // where it is redeemed
  int Index = 0;                                    // in the list that shows it
};
BOOST_DESCRIBE_STRUCT(PackageTourDetailGood, (),
                      (id, name, unit, tag, gallery, desc, place, place_explore, store))

struct MiddlePackageListItem {
  std::string name, unit;
  int num = 0;
  PackageTourDetailType type{};
  std::vector<PackageTourDetailGood> goods;
  bool First = false, Last = false;  // in the list that shows it
};
BOOST_DESCRIBE_STRUCT(MiddlePackageListItem, (), (name, unit, num, type, goods))

// A variant with its line and its contents.
struct MiddlePackage {
  int id = 0, goods_id = 0;
  std::string name;
  std::optional<std::vector<std::string>> line_images;
  std::string line_intro;
  std::optional<std::vector<MiddlePackageListItem>> list;
  bool First = false, Last = false;  // in the list that shows it

  std::vector<MiddlePackageListItem> List() const;  // the guide's line first
  std::string desc() const;                         // all in one rich text
};
BOOST_DESCRIBE_STRUCT(MiddlePackage, (), (id, goods_id, name, line_images, line_intro, list))
using SharedMiddlePackage = std::shared_ptr<MiddlePackage>;

}  // namespace citywalk
