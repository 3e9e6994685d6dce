#include "app/shell/start.hpp"

#include "app/shell/common_ctrl.hpp"
#include "assets/resource_service.hpp"
#include "framework/app_config.hpp"
#include "framework/bus_names.hpp"
#include "framework/core.hpp"
#include "framework/gui_manager.hpp"
#include "framework/setting_service.hpp"
#include "net/rest_service.hpp"
#include "net/url_helper.hpp"

namespace citywalk {

void StartApp(const std::string& server) {
  UrlHelper::Server = server;
  ReadConfig(host().AssetsFolder / "settings.json");
  Core::Start = {.First = {},
                 .Register =
                     [](Node&) {
                       Core::Instance->AddService<PersistenceService>();
                       Core::Instance->AddService<SettingService>();
                       Core::Instance->AddService<ResourceService>();
                       Core::Instance->AddService<RestService>();
                       Core::Instance->AddController<CommonCtrl>(CtrlName::CommonCtrl);
                     },
                 .ServicesReady =
                     [](Node&) {
                       ResourceService::LoadScene("Main");
                       GuiManager::Instance->InitBelongLayerTransforms();
                       GuiManager::Instance->Open("ExampleGui");
                     }};
  ResourceService::LoadScene("Start");
}

bool AppUsable() {
  if (!GuiManager::Instance) return false;
  auto screens = GuiManager::Instance->GetAllLoadedGui();
  return std::ranges::any_of(screens, [](BaseGui* screen) { return screen->IsOpened; });
}

}  // namespace citywalk
