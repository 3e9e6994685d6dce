#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// Base of the kernel and of its other half, the RootManager.
class CoreBase : public Component {
 public:
  virtual void Dispose() { destroyed = true; }
  void OnDestroy() override { destroyed = true; }

  bool destroyed = false;
};

}  // namespace citywalk
