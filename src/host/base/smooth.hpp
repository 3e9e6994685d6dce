#pragma once
#include <glm/glm.hpp>
#include <vector>

namespace citywalk {

// One step of a spring without overshoot that reaches `to` in about `time` seconds and keeps its own
// velocity.
float SmoothDamp(float from, float to, float& velocity, float time, float step);

// Speed of something that a finger moves, over the last moments: a finger that rests before it is lifted
// leaves none.
class SpeedMeter {
 public:
  void Begin(double now, glm::vec2 position);
  glm::vec2 Follow(double now, glm::vec2 position);  // units a second
  void Shift(glm::vec2 way);                         // a jump that isn't the finger's

 private:
  struct Sample {
    double Time;
    glm::vec2 Position;
  };
  std::vector<Sample> samples_;
};

}  // namespace citywalk
