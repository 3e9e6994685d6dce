#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "host/base/rect.hpp"

namespace citywalk {

// How a graphic is drawn: a name with numbers. Numbers that the painter doesn't know change nothing.
class Material {
 public:
  std::string Name;

  float Get(std::string_view number, float otherwise = 0) const;
  void Set(std::string_view number, float value);
  bool Has(std::string_view number) const { return numbers_.contains(number); }
  std::size_t Hash() const;

  // What the painter reads
  struct Effects {
    float Alpha = 1;        // _AlphaScale
    float RadiusShare = 0;  // _RADIUSBUCE: corner radius as a share of the width
    float Dissolved = 0;    // 1 - _DissolvePower
    bool Grey = false;      // _Gray
    glm::vec2 Offset{0};    // _MainTexX, _MainTexY
  };
  Effects Read() const;

  // Openings in it. Positions are shares of its size from the lower left corner, lengths shares of its width.
  // A circle stands at _CenterX, _CenterY, with _CircleRange as the square of its radius; rectangles go from
  // _Left, _Bottom to _Right, _Top, with _CircleRange as corner radius, the second one's names ending in 2.
  // _EdgeRange softens the edge.
  struct Hole {
    Rect Area;
    float Radius, Softness;
  };
  std::vector<Hole> Holes(glm::vec2 size) const;

  // A ring that spreads from the middle and fades, once "_UpdateTime" is set: the phase, from 0 to 1. _Speed
  // is how many widths it would come to by 1, _Range where it has faded away, _Alpha how late it begins to.
  struct Ring {
    float Radius, Alpha;
  };
  std::optional<Ring> SpreadingRing(float width) const;

 private:
  std::map<std::string, float, std::less<>> numbers_;
};

// "UIGray _Gray=1": the name, then numbers.
bool ReadText(std::string_view text, std::shared_ptr<Material>& material);

}  // namespace citywalk
