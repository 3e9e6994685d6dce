#include "host/drawing/view_code.hpp"

#include <numbers>

#include "host/drawing/picture_look.hpp"

namespace citywalk {
namespace {

constexpr int kWaves = 8;  // each way, from the one that is the same everywhere

using Waves = std::array<std::array<float, kWaves>, kViewCells>;

Waves AllWaves() {
  Waves waves;
  for (int cell = 0; cell < kViewCells; ++cell)
    for (int wave = 0; wave < kWaves; ++wave)
      waves[cell][wave] = std::cos(std::numbers::pi_v<float> * (cell + 0.5f) * wave / kViewCells);
  return waves;
}

}  // namespace

std::uint64_t ViewCode(const std::uint8_t* cells, int rowLength) {
  static const Waves waves = AllWaves();
  std::array<std::array<float, kWaves>, kWaves> sums{};
  for (int y = 0; y < kViewCells; ++y) {
    std::array<float, kWaves> across{};
    for (int x = 0; x < kViewCells; ++x)
      for (int i = 0; i < kWaves; ++i) across[i] += cells[y * rowLength + x] * waves[x][i];
    for (int j = 0; j < kWaves; ++j)
      for (int i = 0; i < kWaves; ++i) sums[j][i] += across[i] * waves[y][j];
  }
  std::uint64_t code = 0;
  for (auto& row : sums)
    for (float sum : row) code = code << 1 | (sum > 0);
  return code;
}

std::uint64_t ViewCode(const Picture& picture) {
  auto cells =
      FinishPicture(picture, {.Width = kViewCells, .Height = kViewCells, .Grey = true, .Cover = true});
  std::array<std::uint8_t, kViewCells * kViewCells> greys;
  std::ranges::transform(cells.Argb, greys.begin(),
                         [](auto pixel) { return static_cast<std::uint8_t>(pixel); });
  return ViewCode(greys.data(), kViewCells);
}

}  // namespace citywalk
