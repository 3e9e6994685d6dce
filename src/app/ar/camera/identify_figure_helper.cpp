#include "app/ar/camera/identify_figure_helper.hpp"

#include <charconv>

#include "framework/kernel/core_settings.hpp"
#include "framework/utils/utils.hpp"

namespace citywalk {

std::optional<std::uint64_t> IdentifyFigureHelper::Reference(const std::string& discern_code) {
  std::uint64_t bits = 0;
  const char* end = discern_code.data() + discern_code.size();
  auto read = std::from_chars(discern_code.data(), end, bits, 16);
  if (discern_code.size() != 16 || read.ec != std::errc() || read.ptr != end) return {};
  return bits;
}

std::uint64_t IdentifyFigureHelper::Hash(const CameraSelf& seen) {
  constexpr int kCells = 8;
  Picture cells(kCells, kCells);
  for (int y = 0; y < kCells; ++y)
    for (int x = 0; x < kCells; ++x)
      cells.Set(x, y, seen.At((glm::vec2(x, y) + 0.5f - kCells / 2.0f) * (kFrame / kCells)));
  std::array<int, kCells * kCells> bright;
  Utils::ConvertColorToGray(cells, bright);
  std::uint64_t bits = 0;
  for (int bit : bright) bits = bits << 1 | static_cast<std::uint64_t>(bit);
  return bits;
}

bool IdentifyFigureHelper::Sees(std::uint64_t reference, int limit) {
  return CoreSettings::Re100Scan || Distance(Hash(*CameraSelf::Instance), reference) <= limit;
}

}  // namespace citywalk
