/*
 * Flattens node transforms to two axes and an origin, and carries points and rectangles between
 * nodes by way of the root's coordinates.
 */
#include "host/stage/transform.hpp"

namespace citywalk {

Transform Transform::Of(const Node& node) {
  // Without angles the axes are just the scale, which saves building a matrix.
  if (node.LocalAngles() == glm::vec3(0)) {
    glm::vec3 scale = node.LocalScale();
    return {{scale.x, 0}, {0, scale.y}, node.LocalPosition()};
  }
  glm::mat4 matrix = node.ToParent();
  return {matrix[0], matrix[1], matrix[3]};
}

Transform Transform::ToCanvas(const Node& node) {
  return node.Parent() ? ToCanvas(*node.Parent()) * Of(node) : Of(node);
}

glm::vec2 Transform::Back(glm::vec2 point) const {
  float area = X.x * Y.y - X.y * Y.x;
  if (area == 0) return {0, 0};
  point -= Origin;
  // The inverse by determinant: with X (2, 0), Y (0, 4) and no offset, (6, 8) gives (24, 16) / 8 =
  // (3, 2).
  return glm::vec2(point.x * Y.y - point.y * Y.x, point.y * X.x - point.x * X.y) / area;
}

Rect Transform::BackAround(const Rect& rect) const {
  glm::vec2 low = rect.Min, high = rect.Max();
  Rect around{Back(low), {0, 0}};
  for (glm::vec2 corner : {high, {low.x, high.y}, {high.x, low.y}})
    around = Union(around, {Back(corner), {0, 0}});
  return around;
}

Rect Transform::Around(const Rect& rect) const {
  glm::vec2 center = (*this)(rect.Center());
  // Absolute axes give the half extents directly: a quarter turn makes 40 by 20 into half extents
  // of 10 and 20.
  glm::vec2 half = (glm::abs(X) * rect.Size.x + glm::abs(Y) * rect.Size.y) * 0.5f;
  return {center - half, half * 2.0f};
}

Rect AreaIn(const Node& other, const Node& node) {
  return Transform::ToCanvas(other).BackAround(Transform::ToCanvas(node).Around(node.LocalRect()));
}

}  // namespace citywalk
