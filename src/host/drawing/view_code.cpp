#include "host/drawing/view_code.hpp"

#include <cmath>
#include <numeric>

namespace citywalk {

std::uint64_t ViewCode(const std::array<int, kViewCells * kViewCells>& greys) {
  int sum = std::accumulate(greys.begin(), greys.end(), 0);
  std::uint64_t code = 0;
  for (int grey : greys) code = code << 1 | (grey * std::ssize(greys) > sum);
  return code;
}

std::uint64_t ViewCode(const Picture& picture) {
  std::array<int, kViewCells * kViewCells> greys;
  for (int i = 0; i < std::ssize(greys); ++i) {
    glm::vec2 cell(i % kViewCells, kViewCells - 1 - i / kViewCells);
    Color color = picture.Sample((cell + 0.5f) / float{kViewCells});
    greys[i] = static_cast<int>(std::nearbyint(0.2989 * color.R + 0.587 * color.G + 0.114 * color.B));
  }
  return ViewCode(greys);
}

}  // namespace citywalk
