#pragma once
#include <cstdint>
#include <string>

#include "host/base/clock.hpp"

namespace citywalk {

// Dates as counts since 1970, as the server sends them, and as the age of a comment.
class TimeCycle {
 public:
  static std::int64_t ConvertDateTimeFullLong(Clock::Date date);  // in 100 ns
  static std::string ConvertDateTimeFullStr(Clock::Date date);
  static std::int64_t ConvertDateTimeToLong(Clock::Date date);       // in ms
  static std::int64_t ConvertDateTimeToShortLong(Clock::Date date);  // in s
  static Clock::Date ConvertLongToDateTime(std::int64_t milliseconds);

  static std::string SetTimeText(Clock::Date date);  // "5分钟前"
};

}  // namespace citywalk
