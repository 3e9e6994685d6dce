#include "app/rewards/guides/pointing_guide.hpp"

#include "app/lines/service/line_info.hpp"
#include "app/map/screen/map_root_gui.hpp"
#include "framework/utils/engine_utils.hpp"
#include "host/input/input.hpp"

namespace citywalk {
HOST_COMPONENT(PointingGuide);
HOST_COMPONENT(MineGuide);
HOST_COMPONENT(RouteGuide);

void PointingGuide::OnUpdate() {
  if (host().Input.WentDown()) touched();
}

// What lies outside the screen is told of from its middle. The text takes the larger half.
void PointingGuide::pointAt(glm::vec2 place) {
  glm::vec2 edge = node().Size() / 2.0f;
  if (std::abs(place.x) > edge.x || std::abs(place.y) > edge.y) place = {0, 0};
  guidePos->SetAnchoredPosition(place);
  float away = guidePos->Height() / 2 + note->Height() / 2 + 24;
  note->SetAnchoredPosition({0, place.y + (place.y > 0 ? -away : away)});
}

void PointingGuide::pointAt(const citywalk::Node& target) { pointAt(node().FromWorld(target.Position())); }

void MineGuide::SetData(const Args& data) {
  PointingGuide::SetData(data);
  if (auto* target = data.Get<citywalk::Node*>(1)) pointAt(*target);
}

void RouteGuide::SetData(const Args& data) {
  PointingGuide::SetData(data);
  auto site = data.Get<SharedSite>(1);
  auto place = EngineUtils::ToVector2(site ? site->PosInMapUI() : "");
  if (!place || !MapRootGui::Instance) return pointAt(glm::vec2(0));
  auto& map = *MapRootGui::Instance->userLocationScale;  // grows with it
  pointAt(node().FromWorld(map.ToWorld(glm::vec3(*place, 0))));
}

}  // namespace citywalk
