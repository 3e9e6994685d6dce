#pragma once
#include "host/event.hpp"
#include "host/operations.hpp"

namespace citywalk {

// Flies its node from one point to another: evenly along z, in a bow along y.
class AniTwoPointParabola : public Component {
 public:
  void Reset();  // starts
  Callback<citywalk::Node*> OnEndCallBack;

  glm::vec3 ptStart{0}, ptTarget{0};  // in the world
  float angleStart = 45;              // degrees, upwards
  float speedZ = 1;
  bool IsScale = false, IsRotate = false;  // grows on its way; looks along it
  float maxScale = 1, scale = 1;
  FIELDS(AniTwoPointParabola, Component, ptStart, ptTarget, angleStart, speedZ, IsScale, IsRotate, maxScale,
         scale)

  void OnUpdate() override;

 protected:
  virtual std::optional<float> sideAngle() const { return {}; }

 private:
  // The way after so many seconds, at this speed in the beginning.
  float bow(float way, float speed) const;
  float length_ = 0, time_ = 0;  // seconds
  bool flying_ = false;
};

// In a bow along x too.
class AniTwoPointCurve : public AniTwoPointParabola {
 public:
  float angleStartX = 45;
  FIELDS(AniTwoPointCurve, AniTwoPointParabola, angleStartX)

 protected:
  std::optional<float> sideAngle() const override { return angleStartX; }
};

// Tells when an animation clip calls "AniEnd".
class AniCallback : public Component, public NamedOperations {
 public:
  citywalk::Callback<> Callback;
  FIELDS(AniCallback, Component)

  bool Call(const std::string& operation) override;
};

}  // namespace citywalk
