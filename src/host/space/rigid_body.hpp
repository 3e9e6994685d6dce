#pragma once
#include "host/space/collider.hpp"

namespace citywalk {

// A ball that flies and falls, and bounces off what it meets.
class RigidBody : public Component {
 public:
  inline static glm::vec3 Gravity{0, -9.8f, 0};

  float mass = 1;
  bool isKinematic = false;  // stays where it is put
  FIELDS(RigidBody, Component, mass, isKinematic)

  void AddImpulse(glm::vec3 impulse) { speed_ += impulse / mass; }

  void OnUpdate() override;

 private:
  bool bounce(const SphereCollider& own);
  glm::vec3 speed_{0};
};

}  // namespace citywalk
