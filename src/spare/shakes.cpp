#include "spare/shakes.hpp"

#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(AniShake);
HOST_COMPONENT(ShakeOjbect);
HOST_COMPONENT(SelfRorate);

namespace {

glm::vec3 InsideUnitSphere() {
  auto any = [] { return host().Random.Share() * 2 - 1; };
  glm::vec3 point(2);
  while (glm::length(point) > 1) point = {any(), any(), any()};
  return point;
}

}  // namespace

void AniShake::OnEnable() {
  if (!camTransform) camTransform = node();
  originalPos_ = camTransform->LocalPosition();
  shakeInter_ = 0;
}

void AniShake::OnUpdate() {
  float seconds = host().Clock.Step();
  if (shake > 0) {
    camTransform->SetLocalPosition(originalPos_ + InsideUnitSphere() * ShakeAmount);
    shake -= seconds * DecreaseFactor;
    return;
  }
  camTransform->SetLocalPosition(originalPos_);
  shakeInter_ += seconds;
  if (shakeInter_ < Interval) return;
  shake = MaxShake;
  shakeInter_ = 0;
}

// Else the next shaking would start from wherever this one was interrupted.
void AniShake::OnDisable() {
  if (camTransform) camTransform->SetLocalPosition(originalPos_);
}

void ShakeOjbect::shake() {
  if (shakeTime_ <= 0) startPos_ = node().LocalPosition();
  shakeTime_ = setShakeTime;
  frameTime_ = 0;
}

float ShakeOjbect::jump() const { return 0.5f * (shakeLevel * host().Random.Share() - 1); }

void ShakeOjbect::OnUpdate() {
  if (shakeTime_ <= 0) return;
  float seconds = host().Clock.Step();
  shakeTime_ -= seconds;
  if (shakeTime_ <= 0) return node().SetLocalPosition(startPos_);
  frameTime_ += seconds;
  if (frameTime_ < 1 / shakeFps) return;
  frameTime_ = 0;
  node().SetLocalPosition(startPos_ + glm::vec3(jump(), jump(), 0));
}

void SelfRorate::OnUpdate() {
  if (!Pause)
    node().SetRotation(node().LocalAngles().z + (Anti ? 1.0f : -1.0f) * speed * host().Clock.Step());
}

}  // namespace citywalk
