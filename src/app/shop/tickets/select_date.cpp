#include "app/shop/tickets/select_date.hpp"

#include "app/shop/food/fine_food_order_gui.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/text/general_text.hpp"
#include "host/host.hpp"
#include "host/stage/part.hpp"

namespace citywalk {
HOST_COMPONENT(SelectDateByMonth);
HOST_COMPONENT(SelectDateGui);
HOST_COMPONENT(SelectDatePanel);

namespace {

std::string Today() { return DateUtils::Text(host().Clock.Today()); }

std::string DayText(const BookDateMonth& month, int day) {
  return fmt::format("{:04}-{:02}-{:02}", month.Year, month.Month, day);
}

}  // namespace

void SelectDateByMonth::OnCreate() { monthList->OnClick = {this, &SelectDateByMonth::showMonth}; }

// A day outside of them all leaves the first month in view. Without a first day nothing can be booked.
void SelectDateByMonth::InitData(const std::string& startDate, const std::string& endDate,
                                 const std::string& date) {
  auto dates = DateUtils::InitBookDate(startDate, endDate);
  bool known = dates.orderStartDate.year() > std::chrono::year(1);
  months_ = known ? std::move(dates.bookDateMonths) : std::vector<BookDateMonth>();
  selected_ = date;
  monthList->Fill(months_, [](const BookDateMonth& month) { return fmt::format("{}月", month.Month); });
  days->Reset();
  auto with_date = std::ranges::find_if(
      months_, [&](auto& month) { return DayText(month, 1).substr(0, 7) == date.substr(0, 7); });
  if (!months_.empty())
    monthList->Choose(with_date == months_.end() ? 0 : static_cast<int>(with_date - months_.begin()));
}

void SelectDateByMonth::showMonth(int position) {
  shown_ = position;
  std::vector<int> cells(months_.at(position).WeekDay + months_[position].DayNum);
  std::iota(cells.begin(), cells.end(), 0);
  days->Fill(cells, [this](int cell, Node& shown) { showDay(cell, shown); });
}

void SelectDateByMonth::showDay(int cell, Node& shown) {
  const BookDateMonth& month = months_[shown_];
  int day = cell - month.WeekDay + 1;
  std::string text = DayText(month, day);
  bool open = day >= std::max(month.StartDay, 1) && day <= month.EndDay,
       marked = day > 0 && text == selected_;
  Part(shown, "Mark").SetActive(marked);
  Label& number = Part<Label>(shown, "Text");
  number.SetText(day > 0 ? std::to_string(day) : "");
  number.color = marked ? chosen : open ? bookable : closed;
  OnRowTap(*this, shown, [this, open, text] {
    if (!open) return;
    selected_ = text;
    showMonth(shown_);
    selectDate(text);
  });
}

void SelectDateGui::Init() {
  BaseGui::Init();
  calendar->selectDate.Add(this, &SelectDateGui::choose);
  OnClick("CloseBtn", {this, [this] { GuiManager::Instance->Close(this); }});
  OnClick("SureBtn", {this, [this] {
                        auto sure = args.Get<Callback<std::string>>(3);
                        GuiManager::Instance->Close(this);
                        sure(selectDate_);
                      }});
}

Task<> SelectDateGui::OnInitDataStart(Scope& opening) {
  selectDate_ = args.Get<std::string>(2);
  timeShow->SetText(selectDate_);
  bool date = DateUtils::InitBookDate(selectDate_, selectDate_).orderStartDate.year() > std::chrono::year(1);
  calendar->InitData(args.Get<std::string>(0), args.Get<std::string>(1), date ? selectDate_ : Today());
  co_await BaseGui::OnInitDataStart(opening);
}

void SelectDateGui::choose(const std::string& day) {
  AudioManager::Instance().PlayAudio("click");
  selectDate_ = day;
  timeShow->SetText(day);
}

void SelectDatePanel::OnCreate() {
  num->AddAction = {this, &SelectDatePanel::changed};
  num->OutOffAction = {this, [this](int) {
                         TipManager::Instance->Toast(fmt::format("最多限制购买{}份", ticket_.max_order_num));
                       }};
  num->TooFewAction = {this, [this](int) {
                         TipManager::Instance->Toast(fmt::format("最少限制购买{}份", ticket_.min_order_num));
                       }};
  calendar->selectDate.Add(this, [this](const std::string& day) {
    AudioManager::Instance().PlayAudio("click");
    selectDate_ = day;
    userTime->SetText("使用日期：" + day);
  });
  OnTap(*this, *nextBtn, {this, &SelectDatePanel::next});
}

void SelectDatePanel::InitData(const TicketDetailTicketDto& ticket) {
  node().SetActive(true);
  ticket_ = ticket;
  selectDate_.clear();
  userTime->SetText("使用日期：");
  ticketName->SetText(ticket.name);
  price->SetText(fmt::format(GeneralText::PriceFormat1, fmt::format("{:.7g}", ticket.price)));
  num->BuyNumMin = ticket.min_order_num;
  num->BuyNumMax = ticket.max_order_num;
  num->Reset();
  std::string this_month = Today().substr(0, 7);  // with no day chosen yet
  calendar->InitData(ticket.order_start_date, ticket.order_end_date, this_month);
}

void SelectDatePanel::changed(int wanted, int) {
  FoodOrderDto all{.price = ticket_.price, .buyNum = wanted};
  totalPrice->SetText(fmt::format(GeneralText::PriceFormat1, all.BuyPrice()));
}

void SelectDatePanel::next() {
  if (selectDate_.empty()) return TipManager::Instance->Toast("请选择使用日期");
  node().SetActive(false);
  selectInfo(num->Num, selectDate_);
}

}  // namespace citywalk
