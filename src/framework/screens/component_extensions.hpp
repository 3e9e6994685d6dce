#pragma once
#include "host/stage/node.hpp"

namespace citywalk {

// Short ways that screens use all the time.
class ComponentExtensions {
 public:
  // Out of view means far to the right: the node goes on running there.
  static void IntheScreen(Node& transform, bool isIn) {
    transform.SetLocalPosition({isIn ? 0 : 10'000, 0, 0});
  }
  static float Remap(float value, float from1, float to1, float from2, float to2) {
    return (value - from1) / (to1 - from1) * (to2 - from2) + from2;
  }
};

}  // namespace citywalk
