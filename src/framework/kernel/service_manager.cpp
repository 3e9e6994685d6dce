#include "framework/kernel/service_manager.hpp"

#include "host/tasks/waits.hpp"

namespace citywalk {
namespace {
std::unique_ptr<ServiceContainer> container;
}

ServiceContainer& ServiceManager::Container() {
  if (!container) container = std::make_unique<ServiceContainer>();
  return *container;
}

Task<> ServiceManager::Startup(Scope& scope) {
  Container().InjectAll();
  for (auto& service : services_) service->SetupAsync();
  for (auto& service : services_) service->Setup();
  for (auto& service : services_) service->Loaded();
  co_await EndOfFrame();
}

void ServiceManager::Dispose() {
  container.reset();
  for (auto& service : std::exchange(services_, {}))
    if (service) service->Dispose();
  if (serviceRoot_) serviceRoot_->Destroy();
}

}  // namespace citywalk
