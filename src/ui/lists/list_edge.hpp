#pragma once
#include "host/stage/node.hpp"

namespace citywalk {

// Lists place their cells by the middle of the content's edge at which they begin.
constexpr glm::vec2 ListEdge(bool vertical) { return vertical ? glm::vec2(0.5f, 1) : glm::vec2(0, 0.5f); }

// Whatever the layout says about its anchors; it keeps its size.
inline void HangFrom(Node& node, glm::vec2 edge) {
  glm::vec2 size = node.Size();
  node.SetAnchors(edge, edge);
  node.SetPivot(edge);
  node.SetSize(size);
}

}  // namespace citywalk
