#include "ui/input/collision_object.hpp"

namespace citywalk {
HOST_COMPONENT(CollisionObject);

void CollisionObject::tell(Event<const std::string&>& event, const Collider& other) {
  const std::string& name = other.node().Name();
  if (EnableCollsion && (!hasCollsion() || name == collisionName)) event(name);
}

}  // namespace citywalk
