#include "host/base/color.hpp"

#include <charconv>

namespace citywalk {

std::optional<Color> ParseColor(std::string_view text) {
  static const std::pair<std::string_view, Color> names[] = {
      {"black", {0, 0, 0}},      {"white", {255, 255, 255}}, {"grey", {128, 128, 128}},
      {"red", {255, 0, 0}},      {"green", {0, 128, 0}},     {"blue", {0, 0, 255}},
      {"yellow", {255, 235, 4}}, {"orange", {255, 165, 0}},
  };
  for (auto& [name, color] : names)
    if (text == name) return color;

  if (text.empty() || text[0] != '#' || (text.size() != 7 && text.size() != 9)) return {};
  std::uint32_t value = 0;
  auto end = text.data() + text.size();
  if (std::from_chars(text.data() + 1, end, value, 16).ptr != end) return {};
  if (text.size() == 7) value = value << 8 | 0xFF;
  auto part = [&](int shift) { return static_cast<std::uint8_t>(value >> shift); };
  return Color{part(24), part(16), part(8), part(0)};
}

Color operator*(Color a, Color b) {
  auto both = [](int x, int y) { return static_cast<std::uint8_t>((x * y + 127) / 255); };
  return {both(a.R, b.R), both(a.G, b.G), both(a.B, b.B), both(a.A, b.A)};
}

Color Mix(Color a, Color b, float share) {
  auto part = [&](int from, int to) { return static_cast<std::uint8_t>(from + (to - from) * share); };
  return {part(a.R, b.R), part(a.G, b.G), part(a.B, b.B), part(a.A, b.A)};
}

bool ReadText(std::string_view text, Color& color) {
  auto read = ParseColor(text);
  if (read) color = *read;
  return read.has_value();
}

}  // namespace citywalk
