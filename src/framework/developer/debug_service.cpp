#include "framework/developer/debug_service.hpp"

#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(DebugService);

void DebugService::Setup() {
  IsDebug = true;
  lastUpdateShowTime = host().Clock.Now();
}

void DebugService::OnUpdate() {
  ++frameUpdate;
  double passed = host().Clock.Now() - lastUpdateShowTime;
  if (passed < updateShowDeltaTime) return;
  fps = std::exchange(frameUpdate, 0) / passed;
  lastUpdateShowTime += passed;
}

}  // namespace citywalk
