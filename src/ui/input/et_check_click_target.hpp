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
  std::vector<Ref<citywalk::Node>> targets;
  std::vector<Ref<citywalk::Node>> OutTargets;  // count as outside, even over a target
  FIELDS(ETCheckClickTarget, Component, targets, OutTargets)

  void AddTarget(citywalk::Node& area) { add(targets, area); }
  void RemoveTarget(citywalk::Node& area) { std::erase(targets, Ref(area)); }
  void AddOutTarget(citywalk::Node& area) { add(OutTargets, area); }
  void RemoveOutTarget(citywalk::Node& area) { std::erase(OutTargets, Ref(area)); }

  static bool RectContainsScreenPoint(glm::vec2 point, const citywalk::Node& rect);
  static Rect GetSpaceRect(const citywalk::Node& rect);  // in the world, as if it weren't turned

  void OnEnable() override { shown_ = host().Clock.Now(); }
  void OnUpdate() override;

 private:
  static void add(std::vector<Ref<citywalk::Node>>& areas, citywalk::Node& area);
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
