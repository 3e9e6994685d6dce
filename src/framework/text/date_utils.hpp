#pragma once
#include <chrono>
#include <string>
#include <string_view>
#include <vector>

namespace citywalk {

// One month of the booking calendar; days of the week count from Sunday = 0.
struct BookDateMonth {
  int Year = 0, Month = 0;
  int WeekDay = 0;               // of the month's first day
  int DayNum = 0;                // of the whole month
  int StartDay = 0, EndDay = 0;  // that can be booked
  std::string DateTime() const;  // "2024-5"
};

// Every calendar month from the first to the last day that can be booked.
struct BookDate {
  std::chrono::year_month_day orderStartDate, orderEndDate;
  std::vector<BookDateMonth> bookDateMonths;
};

// Calendar questions, and dates as people read them.
class DateUtils {
 public:
  // In the phone's time zone. Forms are made of "yyyy", "MM", "dd", "HH", "mm" and "ss", a single letter
  // without a leading zero: Text(order.created, "yyyy年M月dd日")
  static std::string Text(std::chrono::system_clock::time_point date, std::string_view form = "yyyy-MM-dd");
  static std::string Text(std::chrono::year_month_day day, std::string_view form = "yyyy-MM-dd");

  static bool JudgeYear(int year);  // a leap year
  static int MonthDay(int year, int month);
  static int ThisWeekDay(int year, int month, int day);
  static int ThisNumber(int year, int month, int day);   // days since the year began
  static int TotalNumber(int year, int month, int day);  // days since 1990 began

  // Dates as "yyyy-MM-dd"; any other text counts as the first day of year 1.
  static BookDate InitBookDate(std::string_view startDate, std::string_view endDate);
};

}  // namespace citywalk
