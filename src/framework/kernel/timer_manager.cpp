#include "framework/kernel/timer_manager.hpp"

#include "framework/developer/debugger.hpp"

namespace citywalk {
HOST_COMPONENT(TimerManager);

void TimerManager::OnCreate() { timerGO_ = node().Add("TimerCpts"); }

Timer& TimerManager::CreateTimer(float interval, int repeatCount) {
  Timer& timer = timerGO_->Add<Timer>();
  timer.interval = interval;
  timer.repeatCount = repeatCount;
  return timer;
}

Timer& TimerManager::BorrowTimer(float interval, int repeatCount) {
  if (freeTimers_.empty()) return CreateTimer(interval, repeatCount);
  Timer& timer = *freeTimers_.front();
  freeTimers_.erase(freeTimers_.begin());
  timer.SetEnabled(true);
  timer.interval = interval;
  timer.repeatCount = repeatCount;
  return timer;
}

void TimerManager::ReturnTimer(Timer* timer) {
  if (!timer || !timerGO_) return;
  if (std::ranges::any_of(freeTimers_, [&](auto& each) { return each.Get() == timer; }))
    return Debugger::LogError(
        "TimeMgr.ReturnTimer:freeTimers.IndexOf(timer) != "
        "-1,退还逻辑出错，请检查逻辑，同一个Timer被多次退还");
  timer->Stop();
  timer->ClearNotifiers();
  timer->Reset();
  timer->SetEnabled(false);
  freeTimers_.emplace_back(timer);
}

void TimerManager::GiveBack(Ref<Timer>& timer) {
  if (timer && HasInstance()) Instance().ReturnTimer(timer);
  timer = nullptr;
}

void TimerManager::Dispose() {
  if (!timerGO_) return;
  for (Timer* timer : timerGO_->GetBelow<Timer>()) timer->Dispose();
  timerGO_->Destroy();
  freeTimers_.clear();
}

}  // namespace citywalk
