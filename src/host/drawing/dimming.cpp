#include "host/drawing/dimming.hpp"

namespace citywalk {

HOST_COMPONENT(Dimming);

void Dimming::Paint(Brush& brush) {
  std::vector<Material::Hole> open;
  Transform own = Transform::ToCanvas(node());
  for (const DimmingHole& hole : holes) {
    if (!hole.target || !hole.target->ActiveInTree()) continue;
    Rect seen = Transform::ToCanvas(*hole.target).Around(hole.target->LocalRect());
    Rect area = Between(own.Back(seen.Min) - hole.margin, own.Back(seen.Max()) + hole.margin);
    float radius = hole.cornerRadius;
    if (hole.round) {
      radius = std::max(area.Size.x, area.Size.y) / 2;
      area = {area.Center() - radius, glm::vec2(radius * 2)};
    }
    open.push_back({area, radius, hole.softness});
  }
  brush.Dim(node().LocalRect(), color, open);
}

}  // namespace citywalk
