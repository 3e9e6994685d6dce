#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// Switched off, taps go through its node and everything below it.
class TapGroup final : public Component {
 public:
  bool takesTaps = true;
  FIELDS(TapGroup, Component, takesTaps)
};

}  // namespace citywalk
