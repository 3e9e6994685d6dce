#include "ui/flights.hpp"

#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(AniTwoPointParabola);
HOST_COMPONENT(AniTwoPointCurve);
HOST_COMPONENT(AniCallback);

void AniTwoPointParabola::Reset() {
  length_ = std::abs(ptTarget.z - ptStart.z) / std::max(std::abs(speedZ), 0.001f);
  time_ = 0;
  flying_ = true;
  node().SetPosition(ptStart);
  node().SetScale(scale);
}

float AniTwoPointParabola::bow(float way, float speed) const {
  float pull = (way - speed * length_) * 2 / (length_ * length_);
  return speed * time_ + pull * time_ * time_ / 2;
}

void AniTwoPointParabola::OnUpdate() {
  if (!flying_) return;
  time_ += host().Clock.Step();
  if (time_ >= length_) {
    flying_ = false;
    node().SetPosition(ptTarget);
    return OnEndCallBack(&node());
  }
  glm::vec3 way = ptTarget - ptStart, before = node().Position(), at = way * (time_ / length_);
  auto speed = [&](float angle) { return std::abs(speedZ) * std::tan(glm::radians(angle)); };
  at.y = bow(way.y, speed(angleStart));
  if (auto side = sideAngle()) at.x = bow(way.x, speed(*side));
  node().SetPosition(ptStart + at);
  if (IsScale) node().SetScale(maxScale * scale * time_ / length_);
  if (!IsRotate) return;
  glm::vec3 step = ptStart + at - before;
  node().SetLocalAngles({-glm::degrees(std::atan2(step.y, std::abs(step.z))), 0, 0});
}

bool AniCallback::Call(const std::string& operation) {
  if (operation != "AniEnd") return false;
  Callback();
  return true;
}

}  // namespace citywalk
