#pragma once
#include "host/drawing/graphic.hpp"

namespace citywalk {

// Triangles covered with a picture that repeats. (0, 0) is the picture's lower left corner here.
class MeshGraphic : public Graphic {
 public:
  SharedPicture picture;

  void SetTriangles(std::vector<MeshPoint> corners);  // three for each, in the node's coordinates
  void Clear() { SetTriangles({}); }

  void Paint(Brush& brush) override;
  Rect Bounds() const override { return bounds_; }
  bool Holds(glm::vec2 point) const override { return bounds_.Contains(point); }

  FIELDS(MeshGraphic, Graphic, picture)

 private:
  std::vector<MeshPoint> corners_;
  Rect bounds_;
};

}  // namespace citywalk
