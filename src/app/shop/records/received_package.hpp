/*
 * Holds the records of received packages, their codes and the company offers, together with the
 * state texts for screens. BOOST_DESCRIBE_STRUCT makes the members it lists known by name to
 * generic code, so a new field has to be added there as well as in the struct. Each Descriptions
 * overload is picked by the type of its argument, ignores the value and returns the whole table
 * for that enum.
 */
#pragma once
#include "app/shop/records/package_tour_dto.hpp"
#include "framework/utils/enum_extension.hpp"
#include "records/awards.hpp"

namespace citywalk {

// One of the codes of a bought item.
struct PackageCodeDetails {
  std::string name, code;
  bool is_use = false;
};
BOOST_DESCRIBE_STRUCT(PackageCodeDetails, (), (name, code, is_use))

// The code with which a friend gets an item.
struct SaleCodeDto {
  std::string exchange_code;
};
BOOST_DESCRIBE_STRUCT(SaleCodeDto, (), (exchange_code))

enum class PackageTag { All, NoAppointment, Booked };

// Numbers run from Order = 0 to MerchantCode = 5. One put in the middle would shift those after
// it.
enum class PackageFromType { Order, Company, Present, Activity, OrderKey, MerchantCode };
// Company, Present and Activity share one text, so a text can't be turned back into its value.
constexpr auto Descriptions(PackageFromType) {
  using enum PackageFromType;
  return EnumTexts<PackageFromType>({{Order, "订单"},
                                     {Company, "兑换"},
                                     {Present, "兑换"},
                                     {Activity, "兑换"},
                                     {OrderKey, "订单兑换"},
                                     {MerchantCode, "商户码"}});
}

enum class ReceivePackageStatus {
  // The start at -1 sets the rest: NoReserved is 0, Using 2, Refund 6 and
  // LoseEfficacyAffterReserved 10.
  Cancle = -1,
  NoReserved,
  Reserved,
  Using,
  LoseEfficacy,
  BeingPresent,
  Presented,
  Refund,
  Refunded,
  CancleReserved,
  OverTime,
  LoseEfficacyAffterReserved
};
constexpr auto Descriptions(ReceivePackageStatus) {
  using enum ReceivePackageStatus;
  // Cancle, Reserved and CancleReserved read alike on screen, and so do the two LoseEfficacy
  // states. Tell them apart by the value, not by the text.
  return EnumTexts<ReceivePackageStatus>({{Cancle, "待使用"},
                                          {NoReserved, "未预约"},
                                          {Reserved, "待使用"},
                                          {Using, "使用中"},
                                          {LoseEfficacy, "已失效"},
                                          {BeingPresent, "赠送中"},
                                          {Presented, "已赠送"},
                                          {Refund, "退款中"},
                                          {Refunded, "已退款"},
                                          {CancleReserved, "待使用"},
                                          {OverTime, "已过期"},
                                          {LoseEfficacyAffterReserved, "已失效"}});
}

struct ReceivePackageGoodDto {
  int id = 0;
  std::string name, image;
  float price = 0;  // yuan
};
BOOST_DESCRIBE_STRUCT(ReceivePackageGoodDto, (), (id, name, image, price))

// A package that somebody gave to the user, or that came with a code.
struct ReceivePackageDto {
  int id = 0;
  std::string parent_name;
  // Each of the dates can be absent by itself, so test the one that is read.
  std::optional<ServerDate> get_time, reserve_start_time, reserve_end_time, start_time, end_time;
  PackageFromType from_type{};
  // The braces give the value 0, so a fresh record starts as NoReserved and not as Cancle, the
  // first enumerator.
  ReceivePackageStatus status{};
  // Can be absent, so its name, image and price need a test first.
  std::optional<ReceivePackageGoodDto> goods;
};
BOOST_DESCRIBE_STRUCT(ReceivePackageDto, (),
                      (id, parent_name, get_time, reserve_start_time, reserve_end_time, start_time, end_time,
                       from_type, status, goods))
using SharedReceived = std::shared_ptr<ReceivePackageDto>;

// A package for companies.
struct OtherPackageDto {
  int id = 0;
  PackageType type{};
  std::string name, image;
  float price = 0;  // yuan
  // A text, while price is a number: the two can't be compared without a conversion.
  std::string market_price;
  std::vector<std::string> tag;
  std::string desc;  // a picture
  int comment_count = 0;
};
BOOST_DESCRIBE_STRUCT(OtherPackageDto, (),
                      (id, type, name, image, price, market_price, tag, desc, comment_count))

// One of the packages that the user still has.
struct TravelPackage {
  int package_num = 0;
  std::string name, icon;
};
BOOST_DESCRIBE_STRUCT(TravelPackage, (), (package_num, name, icon))

}  // namespace citywalk
