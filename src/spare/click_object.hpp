#pragma once
#include <string>
#include <vector>

#include "host/base/event.hpp"
#include "host/space/camera.hpp"

namespace citywalk {

// Tells when the body with a given name is pressed.
class ClickObject : public Component {
 public:
  Ref<Camera> cam;  // that of the login's effects when none is set
  std::string dragName;
  Event<const std::string&> ClickDownCallBack;
  FIELDS(ClickObject, Component, cam, dragName)

  void OnUpdate() override;
};

// Tells of each press which body on the pages it hit and whether that is one of its targets. Its own node is
// one.
class CheckClickTarget : public Component {
 public:
  Event<Node*, bool> OnHitTarget;
  std::vector<Ref<Node>> targets;
  FIELDS(CheckClickTarget, Component, targets)

  void Init() { AddTarget(node()); }
  void AddTarget(Node& target);
  void RemoveTarget(Node& target) { std::erase(targets, Ref(target)); }
  bool CheckTargets(Node* hit);

  void OnCreate() override { Init(); }
  void OnUpdate() override;
};

}  // namespace citywalk
