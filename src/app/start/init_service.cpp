#include "app/start/init_service.hpp"

#include "assets/resource_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"

namespace citywalk {
HOST_COMPONENT(InitService);

void InitService::Setup() {
  Core::Instance->AddObserver(NotificationName::CheckForUpdatesCompleteEvent,
                              {this, &InitService::ToMainScene});
}

void InitService::ToMainScene() { ResourceService::LoadScene("Main"); }

}  // namespace citywalk
