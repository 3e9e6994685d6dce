#pragma once
#include "host/component.hpp"
#include "host/fields.hpp"

namespace citywalk {

// Takes taps in its rectangle and draws nothing.
class TouchArea : public Component {
 public:
  bool takesTaps = true;
  FIELDS(TouchArea, Component, takesTaps)
};

}  // namespace citywalk
