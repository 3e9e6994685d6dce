#include "ui/media/move_to.hpp"

#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(MoveTo);

void MoveTo::Move() {
  offset_ = Target->Position() - node().Position();
  movingTime_ = Duration;
}

void MoveTo::Move(Node& target) {
  Target = target;
  Move();
}

void MoveTo::OnUpdate() {
  if (!Target || movingTime_ < 0) return;
  float seconds = host().Clock.Step();
  movingTime_ -= seconds;
  node().SetPosition(movingTime_ > 0 ? node().Position() + offset_ / Duration * seconds : Target->Position());
}

}  // namespace citywalk
