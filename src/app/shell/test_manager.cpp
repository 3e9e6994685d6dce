#include "app/shell/test_manager.hpp"

#include "app/shell/version_service.hpp"
#include "framework/account.hpp"

namespace citywalk {
HOST_COMPONENT(TestManager);

void TestManager::UpdateLocationBtn() {
  auto rules = VersionService::Instance ? VersionService::Instance->versionDto : nullptr;
  std::string name = account().UserName();
  locationBtn =
      rules && !name.empty() && ("," + rules->developer + ",").find("," + name + ",") != std::string::npos;
}

}  // namespace citywalk
