#pragma once
#include "framework/kernel/base_manager.hpp"
#include "framework/kernel/timer.hpp"

namespace citywalk {

// Lends interval timers and takes them back.
class TimerManager : public BaseManager<TimerManager> {
 public:
  Timer& CreateTimer(float interval, int repeatCount);
  Timer& BorrowTimer(float interval, int repeatCount);
  void ReturnTimer(Timer* timer);
  static void GiveBack(Ref<Timer>& timer);  // the same for a holder that may have none, also at the app's end

  void OnCreate() override;
  void Dispose() override;

 private:
  Ref<Node> timerGO_;
  std::vector<Ref<Timer>> freeTimers_;
};

}  // namespace citywalk
