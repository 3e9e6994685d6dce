#include "../host/fixture.hpp"
#include "framework/text/date_utils.hpp"
#include "framework/text/time_cycle.hpp"

namespace citywalk {
namespace {

TEST(DateUtilsTest, CalendarQuestions) {
  EXPECT_EQ(DateUtils::MonthDay(2000, 2), 29);
  EXPECT_EQ(DateUtils::MonthDay(2024, 2), 29);
  EXPECT_EQ(DateUtils::MonthDay(1900, 2), 28);
  EXPECT_EQ(DateUtils::MonthDay(2023, 13), 0);
  EXPECT_EQ(DateUtils::ThisWeekDay(2024, 5, 19), 0);
  EXPECT_EQ(DateUtils::ThisNumber(2024, 3, 1), 60);
  EXPECT_EQ(DateUtils::TotalNumber(1990, 1, 1), 0);
  EXPECT_EQ(DateUtils::TotalNumber(1992, 3, 1), 790);
  EXPECT_EQ(DateUtils::TotalNumber(1980, 2, 1), 31);
}

std::string Months(const char* start, const char* end) {
  std::string text;
  for (auto& month : DateUtils::InitBookDate(start, end).bookDateMonths)
    text += fmt::format("{}:{}/{}:{}-{} ", month.DateTime(), month.WeekDay, month.DayNum, month.StartDay,
                        month.EndDay);
  return text;
}

TEST(DateUtilsTest, BookingCalendar) {
  EXPECT_EQ(Months("2024-05-20", "2024-05-25"), "2024-5:3/31:20-25 ");
  EXPECT_EQ(Months("2024-11-15", "2025-02-10"),
            "2024-11:5/30:15-30 2024-12:0/31:1-31 2025-1:3/31:1-31 2025-2:6/28:1-10 ");
  EXPECT_EQ(Months("2024-05-20", "2024-04-25"), "");
  for (const char* unreadable : {"", "2024-5-20", "2024/05/20", "2024-02-30", "0000-01-01", "2024-05-20 "})
    EXPECT_EQ(Months("0001-01-01", unreadable), "1-1:1/31:1-1 ") << unreadable;
}

TEST(DateUtilsTest, DatesAreWrittenForPeopleInTheirOwnTimeZone) {
  const char* before = std::getenv("TZ");
  std::string zone = before ? before : "";
  setenv("TZ", "UTC-8", 1);
  tzset();
  auto evening = Clock::Date(std::chrono::sys_days(std::chrono::year(2026) / 5 / 1)) + std::chrono::hours(17);
  EXPECT_EQ(DateUtils::Text(evening), "2026-05-02");
  EXPECT_EQ(DateUtils::Text(evening, "yyyy年M月dd日 HH:mm"), "2026年5月02日 01:00");
  before ? setenv("TZ", zone.c_str(), 1) : unsetenv("TZ");
  tzset();
  EXPECT_EQ(DateUtils::Text(std::chrono::year(2026) / 5 / 1, "yyyy.MM.dd"), "2026.05.01");
}

class TimeCycleTest : public HostTest {};

TEST_F(TimeCycleTest, CountsSince1970) {
  auto date = Clock::Date(std::chrono::milliseconds(1'716'170'400'123));
  EXPECT_EQ(TimeCycle::ConvertDateTimeFullStr(date), "17161704001230000");
  EXPECT_EQ(TimeCycle::ConvertDateTimeToLong(date), 1'716'170'400'123);
  EXPECT_EQ(TimeCycle::ConvertDateTimeToShortLong(date), 1'716'170'400);
  EXPECT_EQ(TimeCycle::ConvertLongToDateTime(1'716'170'400'123), date);
}

TEST_F(TimeCycleTest, AgeInWords) {
  using namespace std::chrono_literals;
  auto now = Clock::Date(1'716'170'400s);
  Stage.Clock.SetDate(now);
  for (auto& [age, text] : std::vector<std::pair<std::chrono::seconds, std::string>>{{-2h, "刚刚"},
                                                                                     {59s, "刚刚"},
                                                                                     {60s, "1分钟前"},
                                                                                     {90min, "1小时前"},
                                                                                     {47h, "1天前"},
                                                                                     {10 * 24h, "1周前"},
                                                                                     {30 * 24h, "1月前"},
                                                                                     {200 * 24h, "半年前"},
                                                                                     {800 * 24h, "2年前"}})
    EXPECT_EQ(TimeCycle::SetTimeText(now - age), text);
}

}  // namespace
}  // namespace citywalk
