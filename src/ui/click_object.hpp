#pragma once
#include <string>
#include <vector>

#include "host/component.hpp"
#include "host/event.hpp"

namespace citywalk {

// Tells when the object with a given name is pressed.
class ClickObject : public Component {
 public:
  std::string dragName;
  Event<const std::string&> ClickDownCallBack;
  FIELDS(ClickObject, Component, dragName)

  void OnUpdate() override;
};

// Tells of each press which object it hit and whether that is one of its targets. Its own node is one.
class CheckClickTarget : public Component {
 public:
  Callback<citywalk::Node*, bool> OnHitTarget;
  std::vector<Ref<citywalk::Node>> targets;
  FIELDS(CheckClickTarget, Component, targets)

  void Init() { AddTarget(node()); }
  void AddTarget(citywalk::Node& target);
  void RemoveTarget(citywalk::Node& target) { std::erase(targets, Ref(target)); }
  bool CheckTargets(citywalk::Node* hit);

  void OnCreate() override { Init(); }
  void OnUpdate() override;
};

}  // namespace citywalk
