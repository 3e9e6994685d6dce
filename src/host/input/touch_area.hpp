#pragma once
#include "host/drawing/graphic.hpp"

namespace citywalk {

// Takes taps in its rectangle and draws nothing.
class TouchArea : public Graphic {
 public:
  void Paint(Brush& brush) override {}
};
using Empty4Raycast = TouchArea;

}  // namespace citywalk
