#pragma once
#include "host/drawing/graphic.hpp"

namespace citywalk {

struct DimmingHole {
  Ref<Node> target;  // the hole follows it
  float margin = 0;
  bool round = false;
  float cornerRadius = 0, softness = 0;
};
BOOST_DESCRIBE_STRUCT(DimmingHole, (), (target, margin, round, cornerRadius, softness))

// Darkens everything behind it but for the holes.
class Dimming : public Graphic {
 public:
  Dimming() { color = {28, 40, 38, 128}; }
  std::vector<DimmingHole> holes;

  void Paint(Brush& brush) override;

  FIELDS(Dimming, Graphic, holes)
};

}  // namespace citywalk
