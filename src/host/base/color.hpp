#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

namespace citywalk {

struct Color {
  std::uint8_t R = 255, G = 255, B = 255, A = 255;

  bool operator==(const Color&) const = default;
};

Color operator*(Color a, Color b);  // as light through both
Color Mix(Color a, Color b, float share);

// "#RRGGBB", "#RRGGBBAA" or one of a few names ("red").
std::optional<Color> ParseColor(std::string_view text);
bool ReadText(std::string_view text, Color& color);

}  // namespace citywalk
