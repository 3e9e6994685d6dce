#pragma once
#include <boost/describe.hpp>
#include <chrono>
#include <optional>
#include <string>
#include <vector>

#include "host/data/json.hpp"

namespace citywalk {

using ServerDate = std::chrono::system_clock::time_point;

enum class ExchangeItemType { Coupon = 1, Cash, Object };
BOOST_DESCRIBE_ENUM(ExchangeItemType, Coupon, Cash, Object)

// One award that the user owns.
struct AwardDto {
  int id = 0;  // sent when it is used
  int user_id = 0;
  int award_id = 0;  // of its kind
  ExchangeItemType type{};
  std::string name, image, award_bg_image, intro, volume_code;
  std::optional<ServerDate> get_date, expire_date;
  bool is_use = false;
  int store_id = 0;
  bool is_souvenir = false;
  std::string souvenir_url;  // its page of the web
};
BOOST_DESCRIBE_STRUCT(AwardDto, (),
                      (id, user_id, award_id, type, name, image, award_bg_image, intro, volume_code, get_date,
                       expire_date, is_use, store_id, is_souvenir, souvenir_url))

// Where and when a kind of award is redeemed.
struct CouponDto {
  int id = 0;
  std::string city;
  int scenic_id = 0, award_id = 0, public_place_id = 0;
  std::string available_time, redeem_address, notice, big_icon, small_icon, desc;
};
BOOST_DESCRIBE_STRUCT(CouponDto, (),
                      (id, city, scenic_id, award_id, public_place_id, available_time, redeem_address, notice,
                       big_icon, small_icon, desc))

// A slot of the lucky wheel; an id below 1 wins nothing.
struct LotteryItemDto {
  int id = 0;
  std::string name;
  int num = 0;
  std::string image, unit;
  int type = 0;
};
BOOST_DESCRIBE_STRUCT(LotteryItemDto, (), (id, name, num, image, unit, type))

// What a turn of it won: 0 nothing; -1 there were too few coins for it.
struct LotteryAwardDto {
  int id = 0;
  std::string name;
  int num = 0;
  std::string image, unit;
  int index = 0;  // of the slot
};
BOOST_DESCRIBE_STRUCT(LotteryAwardDto, (), (id, name, num, image, unit, index))

// A prize for collected cards.
struct ItemResultDto {
  int id = 0;
  std::string name, image, intro;
  ExchangeItemType type{};
  std::string unit;
  std::optional<ServerDate> effective_day;
  std::string award_bg_image;
  bool is_grade = false;
  std::string code_prefix, get_time;
  bool is_use = false;
  std::vector<std::string> desc;
};
BOOST_DESCRIBE_STRUCT(ItemResultDto, (),
                      (id, name, image, intro, type, unit, effective_day, award_bg_image, is_grade,
                       code_prefix, get_time, is_use, desc))

enum class CollectExchangeState { IsGot, Unable, CanGet };
BOOST_DESCRIBE_ENUM(CollectExchangeState, IsGot, Unable, CanGet)

// A turn of the lucky wheel that won something.
struct LotteryRecordDto {
  std::string award_name;
  int award_num = 0;
  std::optional<ServerDate> created_at;
};
BOOST_DESCRIBE_STRUCT(LotteryRecordDto, (), (award_name, award_num, created_at))

}  // namespace citywalk
