#include "host/drawing/mesh_graphic.hpp"

namespace citywalk {

HOST_COMPONENT(MeshGraphic);

void MeshGraphic::SetTriangles(std::vector<MeshPoint> corners) {
  corners_ = CutAtRepeats(corners);
  bounds_ = corners_.empty() ? Rect() : Rect{corners_[0].Position, {0, 0}};
  for (auto& corner : corners_) bounds_ = Union(bounds_, {corner.Position, {0, 0}});
  node().TouchLook();
}

void MeshGraphic::Paint(Brush& brush) { brush.Draw(picture ? *picture : brush.Plain(), corners_, color); }

}  // namespace citywalk
