#pragma once
#include <chrono>
#include <optional>
#include <string>
#include <vector>

#include "host/data/fields.hpp"

namespace citywalk {

struct ActivityType {
  static constexpr const char* FreeBuy = "free-buy";
  static constexpr const char* PackageReserve = "package-reserve";
};

struct ActivityAward {
  int id = 0, num = 0;
  int type = 0;  // 1 coupon, 2 cash, 3 object
  std::string name, image;
};
BOOST_DESCRIBE_STRUCT(ActivityAward, (), (id, num, type, name, image))

// A gift that the server tells a user of.
struct ActivityData {
  std::string name, type;
  std::string poster;  // its picture
  std::optional<Date> start_time, end_time;
  std::string interpret;
  std::vector<ActivityAward> awards;
};
BOOST_DESCRIBE_STRUCT(ActivityData, (), (name, type, poster, start_time, end_time, interpret, awards))

// Those that the visitor hasn't taken yet.
struct PushedActivities {
  std::vector<ActivityData> activities;
};
BOOST_DESCRIBE_STRUCT(PushedActivities, (), (activities))

}  // namespace citywalk
