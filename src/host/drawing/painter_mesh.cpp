#include "host/base/polygon.hpp"
#include "host/drawing/painter.hpp"

namespace citywalk {
namespace {

using Polygon = std::vector<MeshPoint>;

constexpr float kMostRepeats = 1000;  // finer ones can't be seen

MeshPoint Between(const MeshPoint& a, const MeshPoint& b, float share) {
  return {glm::mix(a.Position, b.Position, share), glm::mix(a.Texture, b.Texture, share),
          Mix(a.Color, b.Color, share)};
}

// The part whose texture coordinate lies between two whole numbers.
Polygon Slice(const Polygon& polygon, int axis, float from, float to) {
  auto above = PartInside(
      polygon, [&](const MeshPoint& point) { return point.Texture[axis] - from; }, Between);
  return PartInside(
      above, [&](const MeshPoint& point) { return to - point.Texture[axis]; }, Between);
}

template <class Each>
void ForEachRepeat(const Polygon& polygon, int axis, Each each) {
  auto by_axis = [&](const MeshPoint& a, const MeshPoint& b) { return a.Texture[axis] < b.Texture[axis]; };
  auto [low, high] = std::ranges::minmax_element(polygon, by_axis);
  float first = std::floor(low->Texture[axis]), repeats = std::ceil(high->Texture[axis]) - first;
  int count = static_cast<int>(std::clamp(repeats, 1.0f, kMostRepeats));
  for (int i = 0; i < count; ++i) {
    float from = first + static_cast<float>(i);
    Polygon slice = Slice(polygon, axis, from, from + 1);
    if (slice.size() < 3) continue;
    for (MeshPoint& point : slice) point.Texture[axis] = std::clamp(point.Texture[axis] - from, 0.0f, 1.0f);
    each(slice);
  }
}

}  // namespace

std::vector<MeshPoint> CutAtRepeats(std::span<const MeshPoint> triangles) {
  std::vector<MeshPoint> cut;
  for (std::size_t i = 0; i + 3 <= triangles.size(); i += 3)
    ForEachRepeat({triangles.begin() + i, triangles.begin() + i + 3}, 0, [&](const Polygon& column) {
      ForEachRepeat(column, 1, [&](const Polygon& piece) {
        for (std::size_t k = 2; k < piece.size(); ++k)
          cut.insert(cut.end(), {piece[0], piece[k - 1], piece[k]});
      });
    });
  return cut;
}

}  // namespace citywalk
