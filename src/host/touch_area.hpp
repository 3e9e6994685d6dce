#pragma once
#include "host/component.hpp"

namespace citywalk {

// Takes taps in its rectangle and draws nothing.
class TouchArea : public Component {
 public:
  bool takesTaps = true;
};

}  // namespace citywalk
