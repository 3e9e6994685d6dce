#include "app/shell/start.hpp"

#include "app/shell/core_loader.hpp"
#include "app/shell/login_helper.hpp"
#include "app/shell/root_manager.hpp"
#include "assets/resource_service.hpp"
#include "framework/app_config.hpp"
#include "framework/core.hpp"
#include "framework/gui_manager.hpp"
#include "net/url_helper.hpp"

namespace citywalk {

void StartApp(const std::string& server) {
  UrlHelper::Server = server;
  ReadConfig(host().AssetsFolder / "settings.json");
  Core::Start = {.First = [](Node& kernel) { kernel.Add<LoginHelper>(); },
                 .Register =
                     [](Node&) {
                       CoreLoader::InitService();
                       CoreLoader::InitController();
                     },
                 .ServicesReady = [](Node& kernel) { kernel.Add<RootManager>(); }};
  ResourceService::LoadScene("Start");
}

bool AppUsable() {
  if (!GuiManager::Instance) return false;
  auto screens = GuiManager::Instance->GetAllLoadedGui();
  return std::ranges::any_of(screens, [](BaseGui* screen) { return screen->IsOpened; });
}

}  // namespace citywalk
