#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// The map's zoom: 1 shows its first level in its own size.
class MapPointScale : public Component {
 public:
  inline static Ref<MapPointScale> Instance;
  float MaxScale = 1, curScale = 1;
  void OnCreate() override { Instance = this; }
};

}  // namespace citywalk
