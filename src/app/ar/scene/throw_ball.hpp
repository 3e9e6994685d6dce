#pragma once
#include <glm/glm.hpp>

namespace citywalk {

// The space around the phone: x right, y up, z ahead of where it looked first; a unit is about a foot.

// The same place as the phone sees it now, turned so many degrees to the right and up; and back.
glm::vec3 Seen(glm::vec3 place, glm::vec2 direction);
glm::vec3 Placed(glm::vec3 seen, glm::vec2 direction);

// A ball that leaves the hand, falls, and meets the figure or misses it.
class ThrownBall {
 public:
  // From the hand's last resting place to where the finger let go, as the phone sees it; `gap` is how far
  // ahead the figure stands, which bounds the throw.
  ThrownBall(glm::vec3 from, glm::vec3 to, float gap, glm::vec2 direction);

  enum class Fate { Flies, Hits, Misses };
  Fate Fly(float seconds, glm::vec3 figure);
  glm::vec3 Place() const { return place_; }

 private:
  glm::vec3 place_, speed_;
  float time_ = 0;
};

}  // namespace citywalk
