#include "framework/kernel/timer.hpp"

#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(Timer);

namespace {
double Now() { return host().Clock.Now(); }
}  // namespace

double Timer::time() const { return interval * crtCount_ + (running() ? Now() - startTime_ : crtTime_); }

void Timer::Play() {
  if (!running()) Play(time());
}

void Timer::Play(double offset) {
  routine_.Stop();
  offset = std::max(offset, 0.0);
  if (!forever()) offset = std::min<double>(offset, interval * repeatCount);
  crtCount_ = static_cast<int>(offset / interval);
  crtTime_ = std::fmod(offset, interval);
  startTime_ = Now() - crtTime_;
  if (forever() || crtCount_ < repeatCount) routine_ = run();
}

Task<> Timer::run() {
  double first = interval - std::exchange(crtTime_, 0);
  co_await Seconds(first);
  for (;;) {
    fire();
    co_await Seconds(interval);
  }
}

// The last firing ends the routine first, so that a handler may start the timer anew; it isn't complete then.
void Timer::fire() {
  auto last = [this] { return !forever() && crtCount_ >= repeatCount; };
  ++crtCount_;
  if (last())
    routine_.Stop();
  else
    startTime_ = Now();
  onTimer();
  if (last()) onTimerComplete();
}

void Timer::Stop() {
  if (!running()) return;
  routine_.Stop();
  crtTime_ = std::min(Now() - startTime_, interval - 0.00001);
}

void Timer::Reset() {
  routine_.Stop();
  crtTime_ = startTime_ = 0;
  crtCount_ = 0;
  onTimerReset();
}

void Timer::ResetPlay() {
  Play(0);
  onTimerReset();
}

void Timer::ClearNotifiers() { onTimer = onTimerReset = onTimerComplete = {}; }

void Timer::Dispose() {
  routine_.Stop();
  ClearNotifiers();
}

}  // namespace citywalk
