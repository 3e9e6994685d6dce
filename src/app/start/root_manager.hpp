#pragma once
#include "framework/kernel/core_base.hpp"

namespace citywalk {

// Adds to the kernel what needs the services: the word filter, the socket's other half, the managers.
class RootManager : public CoreBase {
 public:
  inline static Ref<RootManager> Instance;
  static bool HasInstance() { return Instance; }
  void OnCreate() override;
};

}  // namespace citywalk
