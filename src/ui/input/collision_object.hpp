#pragma once
#include <string>

#include "host/base/event.hpp"
#include "host/space/collider.hpp"

namespace citywalk {

// Tells by name which other bodies its own one touches.
class CollisionObject : public ContactSensor {
 public:
  bool EnableCollsion = false;
  std::string collisionName;  // only this one; empty: any
  Event<const std::string&> EnterCallBack, StayCallBack, ExitCallBack;
  FIELDS(CollisionObject, Component, EnableCollsion, collisionName)

  bool hasCollsion() const { return !collisionName.empty(); }

 private:
  void OnContactBegin(Collider& other) override { tell(EnterCallBack, other); }
  void OnContactStay(Collider& other) override { tell(StayCallBack, other); }
  void OnContactEnd(Collider& other) override { tell(ExitCallBack, other); }
  void tell(Event<const std::string&>& event, const Collider& other);
};

}  // namespace citywalk
