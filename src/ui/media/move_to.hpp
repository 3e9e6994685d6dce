#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// Moves its node to where another one stands; to one that the layout names at once.
class MoveTo : public Component {
 public:
  void Move();
  void Move(Node& target);

  Ref<Node> Target;
  float Duration = 0;  // seconds
  FIELDS(MoveTo, Component, Target, Duration)

  void OnUpdate() override;

 private:
  glm::vec3 offset_{0};
  float movingTime_ = 0;
};

}  // namespace citywalk
