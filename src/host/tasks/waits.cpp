/*
 * Parks waiting coroutines in lists by frame and in a map by due time, and resumes them when the
 * wake calls come.
 */
#include "host/tasks/waits.hpp"

#include "host/host.hpp"

namespace citywalk {
namespace {

void Wake(Link& waiting) {
  Link woken;
  woken.Take(waiting);
  while (!woken.Alone()) {
    auto& waiter = static_cast<Waiter&>(*woken.next);
    waiter.Leave();
    waiter.Handle.resume();
  }
}

}  // namespace

void Waits::WakeFrame(double now) {
  Link woken;
  woken.Take(next_frame_);
  while (!woken.Alone()) {
    auto& waiter = static_cast<FrameWait&>(*woken.next);
    // A waiter whose condition fails goes back to next_frame_, not to woken, so it's asked once
    // per call and the loop ends.
    if (waiter.until_ && !waiter.until_()) {
      waiter.Join(next_frame_);
      continue;
    }
    waiter.Leave();
    waiter.Handle.resume();
  }
  while (!by_time_.empty() && by_time_.begin()->first <= now) {
    auto& waiter = static_cast<TimeWait&>(*by_time_.begin()->second);
    // Erased and place_ cleared before the resume, because the resumed coroutine may destroy the
    // waiter, whose destructor would erase the entry again.
    by_time_.erase(by_time_.begin());
    waiter.place_.reset();
    waiter.Handle.resume();
  }
}

void Waits::WakeFrameEnd() { Wake(frame_end_); }

void FrameWait::await_suspend(std::coroutine_handle<> handle) {
  Handle = handle;
  Waits& waits = host().Waits;
  Join(kind_ == Kind::NextFrame ? waits.next_frame_ : waits.frame_end_);
}

FrameWait Until(std::function<bool()> condition, double longest) {
  double end = host().Clock.Now() + longest;
  return Until([condition = std::move(condition), end] { return condition() || host().Clock.Now() >= end; });
}

// A hair less than asked, so that 0.5 s are 30 frames of 1/60 s whatever the sum's last digit.
void TimeWait::await_suspend(std::coroutine_handle<> handle) {
  Handle = handle;
  Clock& clock = host().Clock;
  // Even zero seconds fall due 0.000099 s ahead, so such a wait isn't due at the clock time it
  // began.
  place_ = host().Waits.by_time_.emplace(clock.Now() + std::max(seconds_, 1e-4) - 1e-6, this);
}

TimeWait::~TimeWait() {
  if (place_) host().Waits.by_time_.erase(*place_);
}

}  // namespace citywalk
