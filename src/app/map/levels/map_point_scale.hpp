#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// The map's zoom: 1 shows its first level in its own size.
class MapPointScale : public Component {
 public:
  inline static Ref<MapPointScale> Instance;
  float MinScale = 1, MaxScale = 1;  // of the area that is shown
  float curScale = 1;
  float Limited(float scale) const { return std::clamp(scale, MinScale, std::max(MinScale, MaxScale)); }
  float SplitScale() const { return MaxScale * 0.7f; }  // from here on points stand alone, not in groups
  void OnCreate() override { Instance = this; }
};

}  // namespace citywalk
