#include "framework/text/time_cycle.hpp"

#include <fmt/format.h>

#include "host/host.hpp"

namespace citywalk {
namespace {

template <class Unit>
std::int64_t Count(Clock::Date date) {
  return std::chrono::floor<Unit>(date.time_since_epoch()).count();
}

}  // namespace

std::int64_t TimeCycle::ConvertDateTimeFullLong(Clock::Date date) {
  return Count<std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>>(date);
}

std::string TimeCycle::ConvertDateTimeFullStr(Clock::Date date) {
  return std::to_string(ConvertDateTimeFullLong(date));
}

std::int64_t TimeCycle::ConvertDateTimeToLong(Clock::Date date) {
  return Count<std::chrono::milliseconds>(date);
}

std::int64_t TimeCycle::ConvertDateTimeToShortLong(Clock::Date date) {
  return Count<std::chrono::seconds>(date);
}

Clock::Date TimeCycle::ConvertLongToDateTime(std::int64_t milliseconds) {
  return Clock::Date(std::chrono::milliseconds(milliseconds));
}

std::string TimeCycle::SetTimeText(Clock::Date date) {
  auto minutes = std::chrono::floor<std::chrono::minutes>(host().Clock.Today() - date).count(),
       days = minutes / 1440;
  if (minutes < 1) return "刚刚";
  if (minutes < 60) return fmt::format("{}分钟前", minutes);
  if (days < 1) return fmt::format("{}小时前", minutes / 60);
  if (days < 7) return fmt::format("{}天前", days);
  if (days < 30) return fmt::format("{}周前", days / 7);
  if (days < 180) return fmt::format("{}月前", days / 30);
  if (days < 365) return "半年前";
  return fmt::format("{}年前", days / 365);
}

}  // namespace citywalk
