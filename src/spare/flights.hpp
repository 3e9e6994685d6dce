#pragma once
#include "host/base/event.hpp"
#include "host/stage/operations.hpp"

namespace citywalk {

// Flies its node from one point to another: evenly along z, in a bow along y.
class Flight : public Component {
 public:
  void Reset();  // starts
  Callback<Node*> OnEndCallBack;
  bool paused = true;

  glm::vec3 ptStart{0}, ptTarget{0};  // in the world
  float speedZ = 1;
  bool IsRotate = false;  // looks along its way
  FIELDS(Flight, Component, ptStart, ptTarget, speedZ, IsRotate)

  void OnUpdate() override;

 protected:
  // One axis of the way: so fast in the beginning, there in time.
  struct Bow {
    Bow() = default;
    Bow(float way, float speed, float seconds)
        : Speed(speed), Pull((way - speed * seconds) * 2 / (seconds * seconds)) {}
    float Way(float after) const { return Speed * after + Pull * after * after / 2; }
    float SpeedAt(float after) const { return Speed + Pull * after; }

    float Speed = 0, Pull = 0;
  };
  float speedAt(float angle) const;  // across, of what sets out at this angle

  virtual Bow upwards(float way, float seconds) const = 0;
  virtual Bow sideways(float way, float seconds) const = 0;
  virtual void look(glm::vec2 across, float share) = 0;  // after each step, with the share of the way

 private:
  float length_ = 0, time_ = 0;  // seconds
  Bow up_, side_;
};

// Straight to the side.
class AniTwoPointParabola : public Flight {
 public:
  float angleStart = 45;  // degrees, upwards
  bool IsScale = false;   // grows on its way
  float maxScale = 1, scale = 1;
  bool IsLookAt = false;  // turns little by little to these angles, unless it looks along its way
  glm::vec3 lookAtVt3{0};
  FIELDS(AniTwoPointParabola, Flight, angleStart, IsScale, maxScale, scale, IsLookAt, lookAtVt3)

 private:
  Bow upwards(float way, float seconds) const override { return {way, speedAt(angleStart), seconds}; }
  Bow sideways(float way, float seconds) const override { return {way, way / seconds, seconds}; }
  void look(glm::vec2 across, float share) override;
  void turn();
};

// In a bow to the side too. With a negative angle it sets out away from the target.
class AniTwoPointCurve : public Flight {
 public:
  float angleStartY = 45, angleStartX = 45;
  FIELDS(AniTwoPointCurve, Flight, angleStartY, angleStartX)

 private:
  Bow upwards(float way, float seconds) const override { return {way, speedAt(angleStartY), seconds}; }
  Bow sideways(float way, float seconds) const override;
  void look(glm::vec2 across, float share) override;
};

// Throws its node along the way between two others, until it has risen to the end's height.
class CurveMove : public Component {
 public:
  void Reset(glm::vec3 startDetla, glm::vec3 endDelta);
  bool isSlerp() const { return flying_; }

  Ref<Node> startPoint, endPoint;
  float ShotSpeed = 2;  // units a second
  float g = -2;         // pulls along z
  FIELDS(CurveMove, Component, startPoint, endPoint, ShotSpeed, g)

  void OnUpdate() override;

 private:
  glm::vec3 speed_{0};
  bool flying_ = false;
};

// Tells when an animation clip calls "AniEnd".
class AniCallback : public Component, public NamedOperations {
 public:
  citywalk::Callback<> Callback;
  FIELDS(AniCallback, Component)

  bool Call(const std::string& operation) override;
};

}  // namespace citywalk
