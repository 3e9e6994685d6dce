#pragma once
#include "host/drawing/mesh_graphic.hpp"

namespace citywalk {

// A ribbon along a smooth curve through some points; its picture repeats on the way.
class CurveMeshBuilder : public MeshGraphic {
 public:
  enum class Kind { Walk, Line, AdvanceLine };
  Kind ltag = Kind::Walk;
  std::vector<glm::vec2> nodeList;
  int smooth = 5;           // each span has twice as many pieces
  float lineWidth = 3;      // as the layout has it
  float angleLimit = 0.1f;  // degrees; joints that turn less have no mitre
  float line_density = 1;   // of the picture
  FIELDS(CurveMeshBuilder, MeshGraphic, smooth, lineWidth)

  // Changes of the points are seen after the next SetLine
  void AddNode(glm::vec2 point) { nodeList.push_back(point); }
  void InsertNode(int index, glm::vec2 point);  // at the end when there are fewer
  void RemoveNode(int index);
  void ClearNodes() { nodeList.clear(); }

  bool SetLine();  // false when there are too few points
  void ClearLine() { Clear(); }

  // Its parts
  std::vector<glm::vec2> Curve() const;
  std::vector<glm::vec2> Vertices(const std::vector<glm::vec2>& curve, float width) const;  // left, right, …
  float Tiling(float length) const;  // how often the picture is seen

 private:
  std::vector<glm::vec2> side(const std::vector<glm::vec2>& curve, float distance) const;
  glm::vec2 joint(glm::vec2 corner, glm::vec2 before, glm::vec2 after, float distance) const;
};

}  // namespace citywalk
