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

// Nobody holds a phone just as the reference was taken, so views up to 2 degrees beside the middle count as
// well, also from a little nearer or farther. Among so many some are alike by chance: what differs counts
// four times there.
int IdentifyFigureHelper::Distance(const CameraSelf& seen, std::uint64_t reference) {
  constexpr int kFine = 14, kAround = 16;  // points for a cell, and to each side
  constexpr int kSide = (kViewCells - 1) * (kFine + 1) + 1 + 2 * kAround;
  auto points = seen.Greys(kSide, kFrame / kViewCells / kFine);
  auto differ = [&](int right, int down, int apart) {
    std::array<int, kViewCells * kViewCells> greys;
    int first = (kSide - 1 - (kViewCells - 1) * apart) / 2;
    for (int y = 0; y < kViewCells; ++y)
      for (int x = 0; x < kViewCells; ++x)
        greys[y * kViewCells + x] = points[(first + down + y * apart) * kSide + first + right + x * apart];
    return std::popcount(ViewCode(greys) ^ reference);
  };
  int least = differ(0, 0, kFine);
  for (int apart = kFine - 1; apart <= kFine + 1; ++apart)
    for (int down = -kAround; down <= kAround; ++down)
      for (int right = -kAround; right <= kAround; ++right)
        least = std::min(least, 4 * differ(right, down, apart));
  return least;
}

bool IdentifyFigureHelper::Sees(std::uint64_t reference, int limit) {
  return CoreSettings::Re100Scan || Distance(*CameraSelf::Instance, reference) <= limit;
}

}  // namespace citywalk
