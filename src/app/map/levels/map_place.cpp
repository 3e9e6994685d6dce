#include "app/map/levels/map_place.hpp"

#include <charconv>

namespace citywalk {
namespace {

std::optional<double> Number(std::string_view text) {
  double number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (text.empty() || error != std::errc() || end != text.data() + text.size() || !std::isfinite(number))
    return {};
  return number;
}

}  // namespace

std::optional<glm::dvec2> TwoNumbers(std::string_view text) {
  auto comma = text.find(',');
  if (comma == text.npos) return {};
  auto x = Number(text.substr(0, comma)), y = Number(text.substr(comma + 1));
  if (!x || !y) return {};
  return glm::dvec2(*x, *y);
}

MapPlace::MapPlace(const MapDto& level) {
  auto from = TwoNumbers(level.reference_loc1), to = TwoNumbers(level.reference_loc2);
  auto first = TwoNumbers(level.reference_pixel1), last = TwoNumbers(level.reference_pixel2);
  if (!from || !to || !first || !last || from->x == to->x || from->y == to->y) return;
  location_ = *from;
  pixel_ = *first;
  scale_ = (*last - *first) / (*to - *from);
}

}  // namespace citywalk
