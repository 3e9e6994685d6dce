#pragma once
#include "host/host.hpp"
#include "host/input/input.hpp"

namespace citywalk {

// What moves only to please the eye has the whole screen drawn anew with each step, so it rests when nobody
// has touched that for long. It asks in each frame.
class Stillness {
 public:
  bool HasCome() {
    constexpr double kAwake = 8;
    double now = host().Clock.Now();
    if (host().Input.Held()) touched_ = now;
    return now > touched_ + kAwake;
  }

 private:
  double touched_ = host().Clock.Now();
};

}  // namespace citywalk
