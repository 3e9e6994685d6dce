#pragma once
#include "framework/kernel/service_manager.hpp"

namespace citywalk {

// Counts the frames of each second for developers. Nothing of it is shown.
class DebugService : public ServiceBase {
 public:
  inline static Ref<DebugService> Instance;
  bool IsDebug = false;
  double fps = 0;

  void Setup() override;
  void OnUpdate() override;

 private:
  static constexpr double updateShowDeltaTime = 0.5;
  double lastUpdateShowTime_ = 0;
  int frameUpdate_ = 0;
};

}  // namespace citywalk
