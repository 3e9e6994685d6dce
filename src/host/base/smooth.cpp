#include "host/base/smooth.hpp"

namespace citywalk {

float SmoothDamp(float from, float to, float& velocity, float time, float step) {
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

void SpeedMeter::Begin(double now, glm::vec2 position) { samples_ = {{now, position}}; }

glm::vec2 SpeedMeter::Follow(double now, glm::vec2 position) {
  constexpr double kMemory = 0.1;
  samples_.push_back({now, position});
  while (samples_.size() > 2 && samples_[1].Time <= now - kMemory) samples_.erase(samples_.begin());
  double seconds = now - samples_.front().Time;
  return seconds > 0 ? (position - samples_.front().Position) / static_cast<float>(seconds) : glm::vec2(0);
}

void SpeedMeter::Shift(glm::vec2 way) {
  for (auto& sample : samples_) sample.Position += way;
}

}  // namespace citywalk
