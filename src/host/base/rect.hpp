#pragma once
#include <glm/glm.hpp>

namespace citywalk {

// Lower left corner and size; y points up.
struct Rect {
  glm::vec2 Min{0};
  glm::vec2 Size{0};

  glm::vec2 Max() const { return Min + Size; }
  glm::vec2 Center() const { return Min + Size * 0.5f; }
  bool Empty() const { return Size.x <= 0 || Size.y <= 0; }
  bool Contains(glm::vec2 point) const {
    return point.x >= Min.x && point.y >= Min.y && point.x <= Max().x && point.y <= Max().y;
  }
  bool Overlaps(const Rect& other) const {
    return Min.x < other.Max().x && other.Min.x < Max().x && Min.y < other.Max().y && other.Min.y < Max().y;
  }
  bool operator==(const Rect&) const = default;
};

inline Rect Between(glm::vec2 min, glm::vec2 max) { return {min, max - min}; }
inline Rect Intersection(const Rect& a, const Rect& b) {
  glm::vec2 min = glm::max(a.Min, b.Min);
  return Between(min, glm::max(min, glm::min(a.Max(), b.Max())));
}
inline Rect Union(const Rect& a, const Rect& b) {
  return Between(glm::min(a.Min, b.Min), glm::max(a.Max(), b.Max()));
}

}  // namespace citywalk
