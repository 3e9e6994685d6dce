#pragma once
#include <functional>
#include <map>

#include "host/tasks/task.hpp"

namespace citywalk {

// Wakes tasks by frame and by time. `co_await NextFrame()`, `co_await Seconds(0.5)` and their like wait here.
class Waits {
 public:
  void WakeFrame(double now);
  void WakeFrameEnd();

 private:
  friend class FrameWait;
  friend class TimeWait;
  Link next_frame_, frame_end_;
  std::multimap<double, Waiter*> by_time_;
};

class [[nodiscard]] FrameWait : public Waiter {
 public:
  enum class Kind { NextFrame, FrameEnd };
  explicit FrameWait(Kind kind, std::function<bool()> until = nullptr)
      : until_(std::move(until)), kind_(kind) {}
  bool await_ready() { return until_ && until_(); }
  void await_suspend(std::coroutine_handle<> handle);
  void await_resume() {}

 private:
  friend class Waits;
  std::function<bool()> until_;
  Kind kind_;
};

class [[nodiscard]] TimeWait : public Waiter {
 public:
  explicit TimeWait(double seconds) : seconds_(seconds) {}
  ~TimeWait();
  bool await_ready() { return false; }
  void await_suspend(std::coroutine_handle<> handle);
  void await_resume() {}

 private:
  friend class Waits;
  double seconds_;
  std::optional<std::multimap<double, Waiter*>::iterator> place_;
};

inline FrameWait NextFrame() { return FrameWait(FrameWait::Kind::NextFrame); }
inline FrameWait EndOfFrame() { return FrameWait(FrameWait::Kind::FrameEnd); }
// At least one frame, by the app's clock.
inline TimeWait Seconds(double seconds) { return TimeWait(seconds); }
// Goes on at once when the condition holds already; otherwise asks again every frame.
inline FrameWait Until(std::function<bool()> condition) {
  return FrameWait(FrameWait::Kind::NextFrame, std::move(condition));
}
FrameWait Until(std::function<bool()> condition, double longest);  // but no more seconds than these
template <class T>
FrameWait EndOf(const Task<T>& task, double longest) {
  return Until([task] { return !task.Running(); }, longest);
}
// What comes of it by then, else nothing
template <class T>
Task<T> Within(double longest, Task<T> task) {
  co_await EndOf(task, longest);
  co_return task.Done() ? task.Value() : T();
}

}  // namespace citywalk
