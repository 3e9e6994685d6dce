#include "framework/developer/debug_service.hpp"

#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(DebugService);

void DebugService::Setup() {
  IsDebug = true;
  lastUpdateShowTime_ = host().Clock.Now();
}

void DebugService::OnUpdate() {
  ++frameUpdate_;
  double passed = host().Clock.Now() - lastUpdateShowTime_;
  if (passed < updateShowDeltaTime) return;
  fps = std::exchange(frameUpdate_, 0) / passed;
  lastUpdateShowTime_ += passed;
}

}  // namespace citywalk
