#pragma once
#include <vector>

#include "host/base/event.hpp"
#include "host/host.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// Tells whether a short tap landed in one of several areas, whatever lies over them: for popups that close
// when the visitor taps beside them.
class ETCheckClickTarget : public Component {
 public:
  Event<bool> OnHitTarget;
  std::vector<Ref<Node>> targets;
  std::vector<Ref<Node>> OutTargets;  // count as outside, even over a target
  FIELDS(ETCheckClickTarget, Component, targets, OutTargets)

  void AddTarget(Node& area) { add(targets, area); }
  void RemoveTarget(Node& area) { std::erase(targets, Ref(area)); }
  void AddOutTarget(Node& area) { add(OutTargets, area); }
  void RemoveOutTarget(Node& area) { std::erase(OutTargets, Ref(area)); }

  static bool RectContainsScreenPoint(glm::vec2 point, const Node& rect);
  static Rect GetSpaceRect(const Node& rect);  // in the world, as if it weren't turned

  void OnEnable() override { shown_ = host().Clock.Now(); }
  void OnUpdate() override;

 private:
  static void add(std::vector<Ref<Node>>& areas, Node& area);
  double touchTimeDown_ = 0, shown_ = 0;
};

// Tells when a touch begins outside its own rectangle.
class TouchRectChecker : public Component {
 public:
  Callback<> ClickCallback;
  FIELDS(TouchRectChecker, Component)

  void OnUpdate() override;
};

}  // namespace citywalk
