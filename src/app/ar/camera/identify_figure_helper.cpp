#include "app/ar/camera/identify_figure_helper.hpp"

#include <charconv>

#include "framework/kernel/core_settings.hpp"
#include "host/drawing/view_code.hpp"

namespace citywalk {

std::optional<std::uint64_t> IdentifyFigureHelper::Reference(const std::string& discern_code) {
  std::uint64_t bits = 0;
  const char* end = discern_code.data() + discern_code.size();
  auto read = std::from_chars(discern_code.data(), end, bits, 16);
  if (discern_code.size() != 16 || read.ec != std::errc() || read.ptr != end) return {};
  return bits;
}

// Nobody holds a phone just as the reference was taken: views around the middle count as well, up to 2
// degrees away, and from a little nearer or farther.
int IdentifyFigureHelper::Distance(const CameraSelf& seen, std::uint64_t reference) {
  constexpr int kAround = 3, kSide = kViewCells + 2 * kAround;  // in cells
  int least = 64;
  for (float zoom : {0.92f, 1.0f, 1.08f}) {
    std::array<std::uint8_t, kSide * kSide> cells;
    for (int y = 0; y < kSide; ++y)
      for (int x = 0; x < kSide; ++x)
        cells[y * kSide + x] =
            seen.At((glm::vec2(x, kSide - 1 - y) + 0.5f - kSide / 2.0f) * (kFrame * zoom / kViewCells));
    for (int y = 0; y <= 2 * kAround; ++y)
      for (int x = 0; x <= 2 * kAround; ++x)
        least = std::min(least, std::popcount(ViewCode(&cells[y * kSide + x], kSide) ^ reference));
  }
  return least;
}

bool IdentifyFigureHelper::Sees(std::uint64_t reference, int limit) {
  return CoreSettings::Re100Scan || Distance(*CameraSelf::Instance, reference) <= limit;
}

}  // namespace citywalk
