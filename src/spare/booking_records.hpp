#pragma once
#include <map>

#include "app/shop/records/package_tour_dto.hpp"
#include "app/shop/records/ticket_dto.hpp"

namespace citywalk {

// What the server also knows to tell of packages, and no page shows yet.

// By what packages can be screened: titles by their numbers
struct PackageCondition {
  std::map<int, std::string> theme_play, crowd_play, play_date, supplier;
};
BOOST_DESCRIBE_STRUCT(PackageCondition, (), (theme_play, crowd_play, play_date, supplier))

struct PackageTourInfoStockDto {
  int stock = 0;
};
BOOST_DESCRIBE_STRUCT(PackageTourInfoStockDto, (), (stock))

// Contents in their older forms

struct PackageTourDetail {
  std::string name, unit;
  int num = 0;
  PackageTourDetailType type{};
  std::vector<PackageTourDetailGood> goods;
};
BOOST_DESCRIBE_STRUCT(PackageTourDetail, (), (name, unit, num, type, goods))

struct PackageContentGood {
  std::string name;
};
BOOST_DESCRIBE_STRUCT(PackageContentGood, (), (name))

struct PackageContent {
  std::string name, desc;
  int num = 0;
  std::string unit;
  std::vector<PackageContentGood> goods;
};
BOOST_DESCRIBE_STRUCT(PackageContent, (), (name, desc, num, unit, goods))

struct PackageDetail {
  std::string name, intro, desc;
  std::vector<std::string> gallery;
  std::string num, unit;
};
BOOST_DESCRIBE_STRUCT(PackageDetail, (), (name, intro, desc, gallery, num, unit))

struct PackageItem {
  int id = 0;
  std::string name;
  int num = 0;
  std::string unit;
  int type = 0, public_place_id = 0;
};
BOOST_DESCRIBE_STRUCT(PackageItem, (), (id, name, num, unit, type, public_place_id))

// Booking

// The rules of a ticket
struct PackageTicket {
  int id = 0, goods_id = 0, channel = 0, real_name_type = 0;
  int order_advance_days = 0, order_before_hour = 0, order_before_min = 0, max_order_advance_days = 0;
  std::string additional_info, valid_weeks;
  int effective_date = 0, is_invt_limit = 0;
  std::optional<ServerDate> deleted_at, created_at, updated_at;
};
BOOST_DESCRIBE_STRUCT(PackageTicket, (),
                      (id, goods_id, channel, real_name_type, order_advance_days, order_before_hour,
                       order_before_min, max_order_advance_days, additional_info, valid_weeks, effective_date,
                       is_invt_limit, deleted_at, created_at, updated_at))

struct PackageReservingInfo {
  int goods_id = 0, num = 0;
  std::string code;
  int type = 0;
  std::string name, price, image;
  std::optional<PackageTicket> ticket;
};
BOOST_DESCRIBE_STRUCT(PackageReservingInfo, (), (goods_id, num, code, type, name, price, image, ticket))

struct MyPackageBookInfo {
  std::optional<ServerDate> start_time, end_time;
  bool is_can_cancel = false;
  std::string mobile, buyer, id_card_no;
  std::optional<MyTicketInfoDto> ticket;
};
BOOST_DESCRIBE_STRUCT(MyPackageBookInfo, (),
                      (start_time, end_time, is_can_cancel, mobile, buyer, id_card_no, ticket))

struct UserPackageItemTicketInfo {
  int id = 0;
  ServerDate start_time{}, end_time{};
};
BOOST_DESCRIBE_STRUCT(UserPackageItemTicketInfo, (), (id, start_time, end_time))

// Orders

struct CommodityDto {
  int Id = 0;
  std::string Subject, Body, Amount, TimeExpire, ProductId;
};
BOOST_DESCRIBE_STRUCT(CommodityDto, (), (Id, Subject, Body, Amount, TimeExpire, ProductId))

struct OrderGoodDto {  // an order that also names the way of payment
  int order_from = 0, pay_from = 0;
  std::string shopping_cart;
};
BOOST_DESCRIBE_STRUCT(OrderGoodDto, (), (order_from, pay_from, shopping_cart))

// Play

struct PlayRecardInfoDto {  // how often somebody reached something in an area
  int id = 0, scenic_id = 0, place_trigger_num = 0;
};
BOOST_DESCRIBE_STRUCT(PlayRecardInfoDto, (), (id, scenic_id, place_trigger_num))

}  // namespace citywalk
