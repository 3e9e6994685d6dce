#include "ui/input/et_check_click_target.hpp"

#include "host/host.hpp"
#include "host/input/input.hpp"

namespace citywalk {

HOST_COMPONENT(ETCheckClickTarget);
HOST_COMPONENT(TouchRectChecker);

namespace {

constexpr double kLongestTap = 0.4f;

bool AnyHolds(const std::vector<Ref<Node>>& areas, glm::vec2 point) {
  return std::ranges::any_of(
      areas, [&](auto& area) { return area && ETCheckClickTarget::RectContainsScreenPoint(point, *area); });
}

}  // namespace

bool ETCheckClickTarget::RectContainsScreenPoint(glm::vec2 point, const Node& rect) {
  return Contains(rect, point);
}

Rect ETCheckClickTarget::GetSpaceRect(const Node& rect) {
  Rect own = rect.LocalRect();
  glm::vec2 scale = rect.WorldScale();
  return {glm::vec2(rect.Position()) + own.Min * scale, own.Size * scale};
}

void ETCheckClickTarget::add(std::vector<Ref<Node>>& areas, Node& area) {
  if (std::ranges::find(areas, &area, &Ref<Node>::Get) == areas.end()) areas.emplace_back(area);
}

void ETCheckClickTarget::OnUpdate() {
  const Input& input = host().Input;
  double now = host().Clock.Now();
  if (input.WentDown()) touchTimeDown_ = now;
  if (!input.WentUp() || !input.PressMeant(shown_) || now - touchTimeDown_ > kLongestTap) return;
  if (AnyHolds(OutTargets, input.Position()))
    OnHitTarget(false);
  else if (!targets.empty())
    OnHitTarget(AnyHolds(targets, input.Position()));
}

void TouchRectChecker::OnUpdate() {
  Input& input = host().Input;
  if (input.WentDown() && !Contains(node(), input.PressPosition())) ClickCallback();
}

}  // namespace citywalk
