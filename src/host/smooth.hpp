#pragma once
#include <algorithm>

namespace citywalk {

// One step of a spring without overshoot that reaches `to` in about `time` seconds and keeps its own
// velocity.
inline float SmoothDamp(float from, float to, float& velocity, float time, float step) {
  if (step <= 0) return from;
  float omega = 2 / std::max(time, 1e-4f), x = omega * step;
  float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  float change = from - to, pull = (velocity + omega * change) * step;
  velocity = (velocity - omega * pull) * decay;
  float now = to + (change + pull) * decay;
  if ((to > from) != (now > to)) return now;
  velocity = 0;
  return to;
}

}  // namespace citywalk
