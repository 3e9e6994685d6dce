/*
 * Prepares the kernel's start and tells whether the app has a screen open. StartApp stores the
 * server and the settings, leaves three callbacks in Core::Start and loads the first scene.
 * Register is one of these callbacks and fills Core with services and controllers; the other two
 * add components to the kernel's node.
 */
#include "app/shell/start.hpp"

#include "app/guide/audio_service.hpp"
#include "app/lines/line_service.hpp"
#include "app/lines/route_service.hpp"
#include "app/map/asset_bundle_load_ctrl.hpp"
#include "app/places/browse_service.hpp"
#include "app/places/love_service.hpp"
#include "app/points/lbs_service.hpp"
#include "app/shell/common_ctrl.hpp"
#include "app/shell/common_service.hpp"
#include "app/shell/init_service.hpp"
#include "app/shell/login_helper.hpp"
#include "app/shell/socket_helper.hpp"
#include "app/shell/user_info_service.hpp"
#include "app/shell/user_service.hpp"
#include "app/shell/version_service.hpp"
#include "assets/asset_cache_service.hpp"
#include "assets/resource_service.hpp"
#include "framework/app_config.hpp"
#include "framework/audio_manager.hpp"
#include "framework/bus_names.hpp"
#include "framework/core.hpp"
#include "framework/filter_help.hpp"
#include "framework/gui_manager.hpp"
#include "framework/setting_service.hpp"
#include "net/rest_service.hpp"
#include "net/url_helper.hpp"

namespace citywalk {

namespace {

// In the order in which they are set up.
void Register(Node& kernel) {
  Core& core = *Core::Instance;
  core.AddService<PersistenceService>();
  core.AddService<SettingService>();
  core.AddService<InitService>();
  core.AddService<AssetCacheService>();
  core.AddService<ResourceService>();
  core.AddService<RestService>();
  core.AddService<AssetCacheService>();
  core.AddService<SocketService>();
  core.AddService<LBSService>();
  core.AddService<BrowseService>();
  core.AddService<LoveService>();
  core.AddService<UserService>();
  core.AddService<UserInfoService>();
  core.AddService<LineService>();
  core.AddService<RouteService>();
  core.AddService<AudioService>();
  core.AddService<VersionService>();
  core.AddService<CommonService>();
  // The controllers follow the services, so the services are already registered when a controller
  // is added.
  core.AddController<LoginCtrl>(CtrlName::LoginCtrl);
  core.AddController<CommonCtrl>(CtrlName::CommonCtrl);
  core.AddController<AssetBundleLoadCtrl>(CtrlName::AssetDownLoadCtrl);
}

}  // namespace

void StartApp(const std::string& server) {
  // The server and the settings are in place before the scene loads, so that nothing started by it
  // runs without them.
  UrlHelper::Server = server;
  ReadConfig(host().AssetsFolder / "settings.json");
  // Nothing in the callbacks runs at this point; they are only stored, and must be there before
  // LoadScene. LoginHelper goes in through First, ahead of the services.
  Core::Start = {.First = [](Node& kernel) { kernel.Add<LoginHelper>(); },
                 .Register = Register,
                 .ServicesReady =
                     [](Node& kernel) {
                       // These two wait for the services, unlike LoginHelper above.
                       kernel.Add<FilterHelp>();
                       kernel.Add<SocketHelper>();
                       AudioManager::InitInstance();
                     }};
  ResourceService::LoadScene("Start");
}

bool AppUsable() {
  // Early in the start there is no GUI manager yet, so the question can be asked then and the
  // answer is no.
  if (!GuiManager::Instance) return false;
  auto screens = GuiManager::Instance->GetAllLoadedGui();
  // Being loaded isn't enough: two loaded screens with neither open give false, and so does an
  // empty list.
  return std::ranges::any_of(screens, [](BaseGui* screen) { return screen->IsOpened; });
}

}  // namespace citywalk
