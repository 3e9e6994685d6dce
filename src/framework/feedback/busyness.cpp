#include "framework/feedback/busyness.hpp"

#include "framework/kernel/timer_manager.hpp"
#include "host/tasks/waits.hpp"

namespace citywalk {
HOST_COMPONENT(Busyness);

void Busyness::OnCreate() {}

void Busyness::read(const Args& args, float& seconds) {
  if (!args.Empty()) seconds = args.Get<float>(0);
  busyType_ = args.Get<BusyType>(1, BusyType::None);
  change_.Stop();
}

void Busyness::AppearStart(const Args& args) {
  read(args, buzyAppearTime_);
  if (buzyAppearTime_ > 0) {
    if (timer_) return;  // it's up already
    show(false);
    change_ = later(buzyAppearTime_, true);
    return;
  }
  show(true);
  LoadBusyType();
  AddTimer();
}

void Busyness::AppearEnd(const Args& args) {
  read(args, buzyCloseTime_);
  if (buzyCloseTime_ > 0) {
    change_ = later(buzyCloseTime_, false);
    return;
  }
  show(false);
  busyType_ = BusyType::None;  // the next one may be about anything
  LoadBusyType();
  RemoveTimer();
}

Task<> Busyness::later(float seconds, bool shown) {
  co_await Seconds(seconds);
  if (shown) LoadBusyType();
  show(shown);
  shown ? AddTimer() : RemoveTimer();
}

void Busyness::show(bool shown) {
  if (bg) bg->SetActive(shown);
  if (iconBG) iconBG->SetActive(shown);
}

void Busyness::LoadBusyType() {
  static constexpr const char* kLabels[] = {"预约中...", "正在加载剧本...", "地图加载中...",
                                            "正在开启时光球...", ""};
  size_t type = static_cast<size_t>(busyType_);
  if (!loadLabel || type >= std::size(kLabels)) return;
  loadLabel->SetText(kLabels[type]);
  loadLabel->node().SetActive(*kLabels[type]);
}

void Busyness::AddTimer() {
  RemoveTimer();
  timer_ = TimerManager::Instance().BorrowTimer(15, 1);
  timer_->onTimer = {this, &Busyness::OnOverTimeAction};
  timer_->ResetPlay();
}

// Whoever is still busy goes on behind the visitor's back, unless it's long work that needs the screen.
void Busyness::OnOverTimeAction() {
  if (HttpBusyness::GetInstance().MayLast()) return AddTimer();
  HttpBusyness::GetInstance().GiveUp();
  OverTimeAction();
}

void Busyness::RemoveTimer() { TimerManager::GiveBack(timer_); }

}  // namespace citywalk
