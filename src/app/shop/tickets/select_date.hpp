#pragma once
#include "app/shop/records/ticket_dto.hpp"
#include "framework/screens/base_gui.hpp"
#include "framework/text/date_utils.hpp"
#include "ui/choices/add_num_ctr.hpp"
#include "ui/choices/toggle_group_panel.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A calendar of the days that can be booked, month by month. All days are texts: "2026-05-01".
class SelectDateByMonth : public Component {
 public:
  void InitData(const std::string& startDate, const std::string& endDate, const std::string& date);
  Event<const std::string&> selectDate;  // the visitor has chosen this day

  void OnCreate() override;

 private:
  void showMonth(int position);
  void showDay(int cell, Node& shown);

  Ref<ToggleGroupPanel> monthList;
  Ref<ItemList> days;  // of seven columns, from Sunday
  Color bookable, closed, chosen;
  FIELDS(SelectDateByMonth, Component, monthList, days, bookable, closed, chosen)
  std::vector<BookDateMonth> months_;
  int shown_ = 0;
  std::string selected_;
};

// The calendar as a page: [first day, last day, chosen day or "", what to do with the choice].
class SelectDateGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void choose(const std::string& day);

  Ref<SelectDateByMonth> calendar;
  Ref<Label> timeShow;
  FIELDS(SelectDateGui, BaseGui, calendar, timeShow)
  std::string selectDate_;
};

// When somebody wants to come and how many tickets they need.
class SelectDatePanel : public Component {
 public:
  void InitData(const TicketDetailTicketDto& ticket);
  Callback<int, std::string> selectInfo;  // quantity and day

  void OnCreate() override;

 private:
  void changed(int wanted, int before);
  void next();

  Ref<SelectDateByMonth> calendar;
  Ref<Label> userTime, ticketName, price, totalPrice;
  Ref<AddNumCtr> num;
  Ref<Node> nextBtn;
  FIELDS(SelectDatePanel, Component, calendar, userTime, ticketName, price, totalPrice, num, nextBtn)
  TicketDetailTicketDto ticket_;
  std::string selectDate_;
};

}  // namespace citywalk
