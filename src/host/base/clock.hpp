#pragma once
#include <chrono>
#include <optional>

namespace citywalk {

// The app's only clock: time-outs, animations, sound and video follow it too.
class Clock {
 public:
  double Now() const { return now_; }    // seconds since the start
  float Step() const { return step_; }   // seconds of this frame
  long Frame() const { return frame_; }  // frames since the start
  void Advance(double seconds) {
    step_ = static_cast<float>(seconds);
    now_ += seconds;
    ++frame_;
  }

  // The wall clock. Once a test has set it, it runs with the app's time.
  using Date = std::chrono::system_clock::time_point;
  Date Today() const {
    if (!date_) return std::chrono::system_clock::now();
    return *date_ + std::chrono::duration_cast<Date::duration>(std::chrono::duration<double>(now_));
  }
  void SetDate(Date date) {
    date_ = date - std::chrono::duration_cast<Date::duration>(std::chrono::duration<double>(now_));
  }

 private:
  double now_ = 0;
  float step_ = 0;
  long frame_ = 0;
  std::optional<Date> date_;
};

}  // namespace citywalk
