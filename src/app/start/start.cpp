#include "app/start/start.hpp"

#include "app/account/login_helper.hpp"
#include "app/start/core_loader.hpp"
#include "app/start/root_manager.hpp"
#include "assets/resource_service.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/app_config.hpp"
#include "net/url_helper.hpp"

namespace citywalk {

void StartApp(const std::string& server, const std::string& scene) {
  UrlHelper::Server = server.substr(0, server.find_last_not_of('/') + 1);
  ReadConfig(host().AssetsFolder / "settings.json");
  Core::Start = {.First = [](Node& kernel) { kernel.Add<LoginHelper>(); },
                 .Register =
                     [](Node&) {
                       CoreLoader::InitService();
                       CoreLoader::InitController();
                     },
                 .ServicesReady = [](Node& kernel) { kernel.Add<RootManager>(); }};
  ResourceService::LoadScene(scene);
}

bool AppUsable() {
  if (!GuiManager::Instance) return false;
  auto screens = GuiManager::Instance->GetAllLoadedGui();
  return std::ranges::any_of(screens, [](BaseGui* screen) { return screen->IsOpened; });
}

}  // namespace citywalk
