#pragma once
#include <chrono>

#include "host/stage/component.hpp"

namespace citywalk {

// Three columns of numbers around a date, each dragged up or down by one step at a time, within a range.
//
//   picker->InitDate(first, last);  // starts at the first
class SelectDate : public Component {
 public:
  using Day = std::chrono::year_month_day;
  void InitDate(Day startTime, Day endTime);
  void Step(const std::string& column, int by);  // "Year", "Month" or "Day"
  static Day _selectTime();                      // the committed date, one for all pickers
  static int ReturnDayCount(int year, int month);

  Ref<Node> year, month, day;  // their children are named by place; "2" shows the present value
  Ref<Node> CancelBtn, EnsureBtn;
  FIELDS(SelectDate, Component, year, month, day, CancelBtn, EnsureBtn)

  void OnCreate() override;

 private:
  struct Parts {
    int Year, Month, Day;
    auto operator<=>(const Parts&) const = default;
  };
  static Parts partsOf(Day date);
  void updateTime();
  void hide(Node*);

  inline static Parts committed_{2020, 1, 1};
  Parts start_{1, 1, 1}, end_{9999, 12, 31};
};

// On each of its columns: follows the finger and steps at every 15 units.
class RiliMove : public Component {
 public:
  citywalk::Ref<citywalk::SelectDate> SelectDate;
  float moveDis = 15;
  FIELDS(RiliMove, Component, SelectDate, moveDis)

  void OnCreate() override { rest_ = node().LocalPosition().y; }
  void OnUpdate() override;

 private:
  void moveTo(float y);
  float rest_ = 0, finger_ = 0;
  bool isDown_ = false;
};

}  // namespace citywalk
