#pragma once
#include "host/text/label.hpp"

namespace citywalk {

// On a label: its colour changes from the lowest to the highest letter of the whole text.
class GradientText : public Component, public TextEffect {
 public:
  Color topColor, bottomColor{0, 0, 0};  // white, black
  FIELDS(GradientText, Component, topColor, bottomColor)

  void Recolor(std::vector<TextQuad>& quads) override;
};

// On a label: each letter changes from the top colour to the centre's and on to the bottom's.
class ThreeGradientText : public Component, public TextEffect {
 public:
  static Color Multiply(Color a, Color b);

  Color colorTop, colorCenter{128, 128, 128}, colorBottom{0, 0, 0};
  bool MultiplyTextColor = false;
  FIELDS(ThreeGradientText, Component, colorTop, colorCenter, colorBottom, MultiplyTextColor)

  void Recolor(std::vector<TextQuad>& quads) override;

 private:
  Color tinted(Color text, Color tint) const { return MultiplyTextColor ? Multiply(text, tint) : tint; }
};

}  // namespace citywalk
