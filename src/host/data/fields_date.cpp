#include <ctime>

#include "host/data/fields.hpp"

namespace citywalk {
namespace {

using namespace std::chrono;

// Takes a text apart from its front.
struct Cursor {
  std::string_view Rest;

  bool Skip(char c) {
    if (!Rest.starts_with(c)) return false;
    Rest.remove_prefix(1);
    return true;
  }
  std::optional<int> Number(std::size_t most_digits) {
    int value = 0;
    std::size_t digits = 0;
    for (; digits < most_digits && digits < Rest.size() &&
           std::isdigit(static_cast<unsigned char>(Rest[digits]));)
      value = value * 10 + (Rest[digits++] - '0');
    Rest.remove_prefix(digits);
    return digits ? std::optional(value) : std::nullopt;
  }
};

std::optional<seconds> TimeOfDay(Cursor& text) {
  auto hour = text.Number(2);
  if (!hour || !text.Skip(':')) return {};
  auto minute = text.Number(2), second = text.Skip(':') ? text.Number(2) : std::optional(0);
  if (!minute || !second || *hour > 24 || *minute > 59 || *second > 60) return {};
  return hours(*hour) + minutes(*minute) + seconds(*second);
}

nanoseconds Fraction(Cursor& text) {
  if (!text.Skip('.')) return {};
  std::size_t before = text.Rest.size();
  long long value = text.Number(9).value_or(0);
  for (std::size_t digits = before - text.Rest.size(); digits < 9; ++digits) value *= 10;
  while (text.Number(9)) {  // finer than the clock
  }
  return nanoseconds(value);
}

// "Z", "+08:00" or "+0800".
std::optional<seconds> Zone(Cursor& text) {
  if (text.Skip('Z')) return seconds(0);
  int sign = text.Skip('+') ? 1 : text.Skip('-') ? -1 : 0;
  auto hour = text.Number(2);
  text.Skip(':');
  auto minute = text.Number(2);
  if (!sign || !hour) return {};
  return sign * (hours(*hour) + minutes(minute.value_or(0)));
}

Date FromLocal(year_month_day day, seconds time) {
  std::tm parts{};
  parts.tm_year = static_cast<int>(day.year()) - 1900;
  parts.tm_mon = static_cast<int>(static_cast<unsigned>(day.month())) - 1;
  parts.tm_mday = static_cast<int>(static_cast<unsigned>(day.day()));
  parts.tm_sec = static_cast<int>(time.count());
  parts.tm_isdst = -1;
  return system_clock::from_time_t(std::mktime(&parts));
}

}  // namespace

std::optional<Date> ParseDate(std::string_view text) {
  Cursor cursor{text};
  auto year = cursor.Number(4);
  if (!year || !cursor.Skip('-')) return {};
  auto month = cursor.Number(2);
  if (!month || !cursor.Skip('-')) return {};
  auto day = cursor.Number(2);
  if (!day) return {};
  if (*year <= 1) return Date();  // how databases and servers write "never"

  year_month_day date = std::chrono::year(*year) / *month / *day;
  if (!date.ok() || *year < 1700 || *year > 2200) return {};  // what the clock can count
  if (cursor.Rest.empty()) return FromLocal(date, {});
  if (!cursor.Skip('T') && !cursor.Skip(' ')) return {};

  auto time = TimeOfDay(cursor);
  if (!time) return {};
  nanoseconds fraction = Fraction(cursor);
  auto whole = [](auto time) { return time_point_cast<Date::duration>(time); };
  if (cursor.Rest.empty()) return whole(FromLocal(date, *time) + fraction);
  auto zone = Zone(cursor);
  if (!zone || !cursor.Rest.empty()) return {};
  return whole(sys_days(date) + *time - *zone + fraction);
}

std::string FormatDate(Date date) {
  auto midnight = floor<days>(date);
  year_month_day day(midnight);
  hh_mm_ss time(date - midnight);
  std::string text = fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}", static_cast<int>(day.year()),
                                 static_cast<unsigned>(day.month()), static_cast<unsigned>(day.day()),
                                 time.hours().count(), time.minutes().count(), time.seconds().count());
  if (auto fraction = nanoseconds(time.subseconds()).count()) {
    text += fmt::format(".{:09}", fraction);
    text.erase(text.find_last_not_of('0') + 1);
  }
  return text + 'Z';
}

}  // namespace citywalk
