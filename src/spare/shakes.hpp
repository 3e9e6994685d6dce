#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// Shakes a node for some seconds, rests, and shakes it again.
class AniShake : public Component {
 public:
  Ref<Node> camTransform;  // its own node when none is set
  float MaxShake = 3, Interval = 5, ShakeAmount = 4, DecreaseFactor = 1;
  float shake = 3;  // seconds left
  FIELDS(AniShake, Component, camTransform, MaxShake, Interval, ShakeAmount, DecreaseFactor, shake)

  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override;

 private:
  float shakeInter_ = 0;
  glm::vec3 originalPos_{0};
};

// Shakes its node once when told to, around the place where it stands.
class ShakeOjbect : public Component {
 public:
  void shake();

  float shakeLevel = 20, setShakeTime = 0.8f, shakeFps = 15;
  FIELDS(ShakeOjbect, Component, shakeLevel, setShakeTime, shakeFps)

  void OnUpdate() override;

 private:
  float jump() const;
  float shakeTime_ = 0, frameTime_ = 0;
  glm::vec3 startPos_{0};
};

// Turns its node for as long as it isn't paused.
class SelfRorate : public Component {
 public:
  void Reset() { node().SetLocalAngles({0, 0, 0}); }

  float speed = 10;  // degrees a second, clockwise
  bool Pause = true, Anti = false;
  FIELDS(SelfRorate, Component, speed, Pause, Anti)

  void OnUpdate() override;
};

}  // namespace citywalk
