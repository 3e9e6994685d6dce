#pragma once
#include <vector>

namespace citywalk {

// The part of a convex polygon where `inside` is above 0. It changes evenly along each edge, as does what
// `between` mixes of two corners.
template <class Corner, class Inside, class Between>
std::vector<Corner> PartInside(const std::vector<Corner>& polygon, Inside inside, Between between) {
  std::vector<Corner> part;
  for (std::size_t i = 0; i < polygon.size(); ++i) {
    const Corner &a = polygon[i], &b = polygon[(i + 1) % polygon.size()];
    float in_a = inside(a), in_b = inside(b);
    if (in_a >= 0) part.push_back(a);
    if ((in_a > 0 && in_b < 0) || (in_a < 0 && in_b > 0)) part.push_back(between(a, b, in_a / (in_a - in_b)));
  }
  return part;
}

}  // namespace citywalk
