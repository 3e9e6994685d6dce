#include "host/space/rigid_body.hpp"

#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(RigidBody);

// In steps shorter than its radius, so that it passes through nothing. Where it meets something it stays
// until the next frame, so that whoever follows its contacts sees them.
void RigidBody::OnUpdate() {
  auto* own = Get<SphereCollider>();
  if (isKinematic || !own) return (void)(speed_ = {});
  float radius = own->radius * node().WorldScale().x;
  for (float left = host().Clock.Step(); left > 0;) {
    float step = std::min(left, radius / 2 / std::max(glm::length(speed_), 1e-3f));
    left -= step;
    speed_ += Gravity * step;
    node().SetPosition(node().Position() + speed_ * step);
    if (bounce(*own)) return;
  }
}

bool RigidBody::bounce(const SphereCollider& own) {
  constexpr float kKept = 0.5f;  // of the speed
  glm::vec3 middle = node().ToWorld(own.center);
  for (auto& other : Collider::All()) {
    if (&other->node() == &node() || !own.Touches(*other)) continue;
    glm::vec3 away = middle - other->Nearest(middle);
    away = glm::length(away) > 1e-4f ? glm::normalize(away) : -glm::normalize(speed_);
    float inwards = glm::dot(speed_, away);
    if (inwards >= 0) continue;  // it is leaving
    speed_ = (speed_ - 2 * inwards * away) * kKept;
    return true;
  }
  return false;
}

}  // namespace citywalk
