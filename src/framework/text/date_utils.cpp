/*
 * Writes dates by a letter pattern, answers calendar questions and lists the months of the booking
 * calendar. Both Text functions fill a std::tm and leave the rest to Written. InitBookDate parses
 * its two texts and lets MonthBetween describe each month between them. Day counts are differences
 * of sys_days, so leap years need no code of their own.
 */
#include "framework/text/date_utils.hpp"

#include <fmt/chrono.h>

#include <algorithm>
#include <cctype>
#include <charconv>

namespace citywalk {
namespace chrono = std::chrono;
namespace {

chrono::year_month_day Day(int year, int month, int day) { return chrono::year(year) / month / day; }

chrono::year_month_day ParseDay(std::string_view text) {
  const chrono::year_month_day unreadable = Day(1, 1, 1);
  if (text.size() != 10) return unreadable;
  // Positions 4 and 7 must be dashes and all others digits, so from_chars below can't fail.
  for (size_t i = 0; i < text.size(); ++i)
    if (i == 4 || i == 7 ? text[i] != '-' : !std::isdigit(static_cast<unsigned char>(text[i])))
      return unreadable;
  auto number = [&](size_t start, size_t length) {
    int value = 0;
    std::from_chars(text.data() + start, text.data() + start + length, value);
    return value;
  };
  auto day = Day(number(0, 4), number(5, 2), number(8, 2));
  // The form alone isn't enough: "2024-02-30" gets this far, but ok() rejects it. Year 0 is
  // refused as well.
  return day.ok() && day.year() > chrono::year(0) ? day : unreadable;
}

BookDateMonth MonthBetween(chrono::year_month month, chrono::year_month_day start,
                           chrono::year_month_day end) {
  BookDateMonth made;
  made.Year = static_cast<int>(month.year());
  made.Month = static_cast<int>(static_cast<unsigned>(month.month()));
  made.WeekDay = DateUtils::ThisWeekDay(made.Year, made.Month, 1);
  made.DayNum = DateUtils::MonthDay(made.Year, made.Month);
  // From 2024-05-20 to 2024-07-03 this gives May 20 to 31, June 1 to 30 and July 1 to 3. When both
  // days lie in one month, both flags are true.
  bool first = month == start.year() / start.month(), last = month == end.year() / end.month();
  made.StartDay = first ? static_cast<int>(static_cast<unsigned>(start.day())) : 1;
  made.EndDay = last ? static_cast<int>(static_cast<unsigned>(end.day())) : made.DayNum;
  return made;
}

std::string Written(const std::tm& date, std::string_view form) {
  const std::pair<char, int> parts[] = {{'y', date.tm_year + 1900}, {'M', date.tm_mon + 1},
                                        {'d', date.tm_mday},        {'H', date.tm_hour},
                                        {'m', date.tm_min},         {'s', date.tm_sec}};
  std::string text;
  while (!form.empty()) {
    auto part = std::ranges::find(parts, form.front(), &std::pair<char, int>::first);
    // The number of equal letters is the least width: for May "M" gives "5" and "MM" gives "05",
    // while "yy" still gives all four digits of 2024. A run up to the end of the form yields npos,
    // which min turns into the length left. Other characters are copied byte by byte, which leaves
    // UTF-8 text intact.
    size_t letters = part == std::end(parts) ? 1 : std::min(form.find_first_not_of(part->first), form.size());
    text += part == std::end(parts) ? form.substr(0, 1) : fmt::format("{:0{}}", part->second, letters);
    form.remove_prefix(letters);
  }
  return text;
}

}  // namespace

std::string DateUtils::Text(chrono::system_clock::time_point date, std::string_view form) {
  return Written(fmt::localtime(chrono::system_clock::to_time_t(date)), form);
}

std::string DateUtils::Text(chrono::year_month_day day, std::string_view form) {
  std::tm date{};
  // std::tm counts years from 1900 and months from 0; Written adds both back. The time stays at
  // zero, so "HH" gives "00".
  date.tm_year = static_cast<int>(day.year()) - 1900;
  date.tm_mon = static_cast<int>(static_cast<unsigned>(day.month())) - 1;
  date.tm_mday = static_cast<int>(static_cast<unsigned>(day.day()));
  return Written(date, form);
}

std::string BookDateMonth::DateTime() const { return fmt::format("{}-{}", Year, Month); }

bool DateUtils::JudgeYear(int year) { return chrono::year(year).is_leap(); }

int DateUtils::MonthDay(int year, int month) {
  if (month < 1 || month > 12) return 0;
  return static_cast<int>(static_cast<unsigned>((chrono::year(year) / month / chrono::last).day()));
}

int DateUtils::ThisWeekDay(int year, int month, int day) {
  return static_cast<int>(chrono::weekday(chrono::sys_days(Day(year, month, day))).c_encoding());
}

int DateUtils::ThisNumber(int year, int month, int day) {
  // January 1 is day 0; 2024-03-01 gives 31 + 29 = 60.
  return (chrono::sys_days(Day(year, month, day)) - chrono::sys_days(Day(year, 1, 1))).count();
}

int DateUtils::TotalNumber(int year, int month, int day) {
  // A year before 1990 is counted from its own January 1, so 1989-01-02 gives 1.
  return (chrono::sys_days(Day(year, month, day)) - chrono::sys_days(Day(std::min(year, 1990), 1, 1)))
      .count();
}

BookDate DateUtils::InitBookDate(std::string_view startDate, std::string_view endDate) {
  BookDate dates{ParseDay(startDate), ParseDay(endDate), {}};
  // std::tie makes these three names references, so filling months fills the result.
  auto [start, end, months] = std::tie(dates.orderStartDate, dates.orderEndDate, dates.bookDateMonths);
  // An end month before the start month gives an empty list.
  for (auto month = start.year() / start.month(); month <= end.year() / end.month();
       month += chrono::months(1))
    months.push_back(MonthBetween(month, start, end));
  return dates;
}

}  // namespace citywalk
