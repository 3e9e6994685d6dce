#pragma once
#include "framework/kernel/delegates.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// An interval timer on the app's clock: borrowed from the TimerManager, given back when its owner goes.
class Timer : public Component {
 public:
  float interval = 1;
  int repeatCount = 0;  // 0: forever
  Delegates::Notifier onTimer, onTimerReset, onTimerComplete;

  void Play();               // on from where it stopped
  void Play(double offset);  // as if `offset` seconds had passed since its start
  void Stop();               // keeps the elapsed time
  void Reset();              // stops it at the start
  void ResetPlay();
  void OnTimerReset() { onTimerReset(); }
  void ClearNotifiers();
  void ClearRoutine() { routine_.Stop(); }
  void Dispose();

  bool running() const { return routine_.Running(); }
  bool forever() const { return repeatCount == 0; }
  int count() const { return crtCount_; }
  bool complete() const { return !forever() && crtCount_ == repeatCount; }
  double time() const;

  void OnDestroy() override { ClearNotifiers(); }

 private:
  Task<> run();
  void fire();

  Task<> routine_;
  double startTime_ = 0, crtTime_ = 0;
  int crtCount_ = 0;
};

// A delayed or repeating action, counted down by the kernel's frame loop.
struct TimerAction {
  TimerAction(float seconds, Callback<> action, bool repeating = false)
      : t(seconds), T(repeating ? seconds : 0), isInternal(repeating), action(std::move(action)) {}
  float t, T;
  bool isInternal;
  Callback<> action;
};

}  // namespace citywalk
