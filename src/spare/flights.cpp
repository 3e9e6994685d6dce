#include "spare/flights.hpp"

#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(AniTwoPointParabola);
HOST_COMPONENT(AniTwoPointCurve);
HOST_COMPONENT(CurveMove);
HOST_COMPONENT(AniCallback);

float Flight::speedAt(float angle) const { return std::abs(speedZ) * std::tan(glm::radians(angle)); }

void Flight::Reset() {
  glm::vec3 way = ptTarget - ptStart;
  length_ = std::max(std::abs(way.z), 0.001f) / std::max(std::abs(speedZ), 0.001f);
  time_ = 0;
  up_ = upwards(way.y, length_);
  side_ = sideways(way.x, length_);
  paused = false;
  node().SetPosition(ptStart);
  look({side_.Speed, up_.Speed}, 0);
}

void Flight::OnUpdate() {
  if (paused) return;
  time_ += host().Clock.Step();
  if (time_ >= length_) {
    paused = true;
    node().SetPosition(ptTarget);
    return OnEndCallBack(&node());
  }
  float share = time_ / length_;
  node().SetPosition(ptStart + glm::vec3(side_.Way(time_), up_.Way(time_), (ptTarget - ptStart).z * share));
  look({side_.SpeedAt(time_), up_.SpeedAt(time_)}, share);
}

void AniTwoPointParabola::look(glm::vec2 across, float share) {
  node().SetScale(IsScale && share > 0 ? maxScale * scale * share : scale);
  glm::vec3 angles = node().LocalAngles();
  if (IsRotate)
    node().SetLocalAngles({-glm::degrees(std::atan2(across.y, std::abs(speedZ))), angles.y, angles.z});
  else if (IsLookAt)
    turn();
}

void AniTwoPointParabola::turn() {
  glm::quat now = node().WorldRotation(), aim = Rotation(lookAtVt3);
  bool close = std::abs(glm::dot(now, aim)) > std::cos(glm::radians(0.5f));  // less than a degree apart
  node().SetWorldRotation(close ? aim : glm::slerp(now, aim, host().Clock.Step()));
}

AniTwoPointCurve::Bow AniTwoPointCurve::sideways(float way, float seconds) const {
  float speed = speedAt(angleStartX);
  return {way, speed < 0 && way < 0 ? -speed : speed, seconds};
}

void AniTwoPointCurve::look(glm::vec2 across, float) {
  if (!IsRotate) return;
  glm::vec2 angles = -glm::degrees(glm::atan(across, glm::vec2(std::abs(speedZ))));
  node().SetLocalAngles({angles.y, angles.x, node().LocalAngles().z});
}

void CurveMove::Reset(glm::vec3 startDetla, glm::vec3 endDelta) {
  glm::vec3 way = endPoint->LocalPosition() + endDelta - startPoint->LocalPosition() - startDetla;
  float seconds = glm::length(way) / ShotSpeed;
  flying_ = seconds > 0;
  if (flying_) speed_ = way / seconds - glm::vec3(0, 0, g * seconds / 2);
}

void CurveMove::OnUpdate() {
  if (!flying_) return;
  float seconds = host().Clock.Step();
  speed_.z += g * seconds;
  node().SetLocalPosition(node().LocalPosition() + speed_ * seconds);
  if (node().LocalPosition().y >= endPoint->LocalPosition().y + 0.2f) flying_ = false;
}

bool AniCallback::Call(const std::string& operation) {
  if (operation != "AniEnd") return false;
  Callback();
  return true;
}

}  // namespace citywalk
