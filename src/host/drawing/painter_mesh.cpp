/*
 * Fits textured triangles to what renderers can take. CutAtRepeats cuts a triangle along whole
 * texture coordinates, first into columns and then each column into rows, and moves the pieces
 * back into 0..1. CutLarge halves triangles until they are small enough and drops those off the
 * window. Both read three points at a time into a new list and ignore points left over at the end.
 */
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
  // Needs at least one point. Coordinates from 0.5 to 2.25 give first 0 and three slices; the
  // last, 2 to 2.25, becomes 0 to 0.25.
  float first = std::floor(low->Texture[axis]), repeats = std::ceil(high->Texture[axis]) - first;
  if (!std::isfinite(repeats)) return;
  // A polygon flat on a whole number has zero repeats but still needs its one slice. Repeats
  // beyond the limit are left out.
  int count = static_cast<int>(std::clamp(repeats, 1.0f, kMostRepeats));
  for (int i = 0; i < count; ++i) {
    float from = first + static_cast<float>(i);
    Polygon slice = Slice(polygon, axis, from, from + 1);
    if (slice.size() < 3) continue;
    // Interpolation may round to just outside the slice, hence the clamp.
    for (MeshPoint& point : slice) point.Texture[axis] = std::clamp(point.Texture[axis] - from, 0.0f, 1.0f);
    each(slice);
  }
}

bool WithinOneRepeat(std::span<const MeshPoint> triangle) {
  glm::vec2 low(2), high(-1);
  for (const MeshPoint& point : triangle)
    low = glm::min(low, point.Texture), high = glm::max(high, point.Texture);
  // A corner may lie at 1, but a triangle wholly at 1 belongs to the next repeat and has to be
  // cut.
  return low.x >= 0 && low.y >= 0 && low.x < 1 && low.y < 1 && high.x <= 1 && high.y <= 1;
}

// Whether an edge is halved hangs on its length alone, so that neighbours stay together.
void AddCut(const std::array<MeshPoint, 3>& triangle, const Rect& window, float most,
            std::vector<MeshPoint>& cut) {
  auto at = [&](int corner) { return triangle[corner % 3].Position; };
  glm::vec2 low = glm::min(at(0), glm::min(at(1), at(2))), high = glm::max(at(0), glm::max(at(1), at(2)));
  glm::vec2 size = high - low;
  // One pixel of margin on each side. Points that aren't finite would never get short enough to
  // end the recursion.
  if (!Rect{low - 1.0f, size + 2.0f}.Overlaps(window) || !std::isfinite(size.x * size.y)) return;
  auto length = [&](int edge) { return glm::distance(at(edge), at(edge + 1)); };
  int longest = 0;
  for (int edge : {1, 2})
    if (length(edge) > length(longest)) longest = edge;
  if (length(longest) <= most) {
    cut.insert(cut.end(), triangle.begin(), triangle.end());
    return;
  }
  const MeshPoint &a = triangle[longest], &b = triangle[(longest + 1) % 3], &c = triangle[(longest + 2) % 3];
  MeshPoint middle = Between(a, b, 0.5f);
  AddCut({a, middle, c}, window, most, cut);
  AddCut({middle, b, c}, window, most, cut);
}

}  // namespace

std::vector<MeshPoint> CutLarge(std::span<const MeshPoint> triangles, const PixelBox& window, int side) {
  Rect seen{{window.Left, window.Top}, {window.Width, window.Height}};
  // With no edge longer than this the box stays within 2^28 / side, and four times the side makes
  // that 2^30. A side of 1024 gives 512 pixels.
  float most = std::sqrt(std::exp2(28.0f) / static_cast<float>(std::max(side, 1)));
  std::vector<MeshPoint> cut;
  for (std::size_t i = 0; i + 3 <= triangles.size(); i += 3)
    AddCut({triangles[i], triangles[i + 1], triangles[i + 2]}, seen, most, cut);
  return cut;
}

std::vector<MeshPoint> CutAtRepeats(std::span<const MeshPoint> triangles) {
  std::vector<MeshPoint> cut;
  for (std::size_t i = 0; i + 3 <= triangles.size(); i += 3) {
    if (auto triangle = triangles.subspan(i, 3); WithinOneRepeat(triangle)) {
      cut.insert(cut.end(), triangle.begin(), triangle.end());
      continue;
    }
    ForEachRepeat({triangles.begin() + i, triangles.begin() + i + 3}, 0, [&](const Polygon& column) {
      ForEachRepeat(column, 1, [&](const Polygon& piece) {
        // A cut triangle stays convex, so a fan from its first corner fills it: five corners make
        // three triangles.
        for (std::size_t k = 2; k < piece.size(); ++k)
          cut.insert(cut.end(), {piece[0], piece[k - 1], piece[k]});
      });
    });
  }
  return cut;
}

}  // namespace citywalk
