#pragma once
#include "host/stage/node.hpp"

namespace citywalk {

// Turns, scales and moves points of the plane. What a node's place looks like from the front.
struct Transform {
  glm::vec2 X{1, 0}, Y{0, 1}, Origin{0};

  static Transform Of(const Node& node);  // into its parent's coordinates
  static Transform ToCanvas(const Node& node);

  glm::vec2 operator()(glm::vec2 point) const { return X * point.x + Y * point.y + Origin; }
  Transform operator*(const Transform& inner) const {
    return {X * inner.X.x + Y * inner.X.y, X * inner.Y.x + Y * inner.Y.y, (*this)(inner.Origin)};
  }
  glm::vec2 Back(glm::vec2 point) const;  // (0, 0) when everything was squeezed flat
  // The upright rectangle around the turned one
  Rect Around(const Rect& rect) const;
  Rect BackAround(const Rect& rect) const;
  bool Upright() const { return X.y == 0 && Y.x == 0; }
  bool Flat() const { return X.x * Y.y == X.y * Y.x; }
};

// What a node covers of another, in that one's coordinates.
Rect AreaIn(const Node& other, const Node& node);

}  // namespace citywalk
