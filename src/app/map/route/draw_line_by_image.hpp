#pragma once
#include "app/map/route/curve_mesh_builder.hpp"

namespace citywalk {

// The three lines of one piece of a route: the way on foot to a point, the chosen line's own way, and the
// streets between the stations of a line that the visitor has put together.
class DrawLineByImage : public Component {
 public:
  using Points = std::vector<glm::vec2>;  // in pixels of the map's first level

  void SetNodeList(Points points);
  void SetRouteLine(Points points, float density);
  void SetAdvanceRouteLine(Points points);
  void ResetNodeList() { line->ClearLine(); }
  void ResetRouteLine() { packageLine->ClearLine(); }
  void ResetAdvanceRouteLine() { packageAdvanceLine->ClearLine(); }

  Ref<CurveMeshBuilder> line, packageLine, packageAdvanceLine;
  FIELDS(DrawLineByImage, Component, line, packageLine, packageAdvanceLine)
};

}  // namespace citywalk
