/*
 * Registers the app's services and controllers with Core. Services are added by type alone, while
 * each controller also gets the name under which commands are sent to it. The two methods only
 * register; the work starts elsewhere.
 */
#include "app/shell/core_loader.hpp"

#include "app/ar/gui_service.hpp"
#include "app/guide/audio_service.hpp"
#include "app/lines/line_service.hpp"
#include "app/lines/route_service.hpp"
#include "app/map/asset_bundle_load_ctrl.hpp"
#include "app/map/map_service.hpp"
#include "app/mine/mine_ctrl.hpp"
#include "app/places/browse_service.hpp"
#include "app/places/love_service.hpp"
#include "app/points/lbs_service.hpp"
#include "app/rewards/guide_ctrl.hpp"
#include "app/shell/common_ctrl.hpp"
#include "app/shell/common_service.hpp"
#include "app/shell/init_service.hpp"
#include "app/shell/login_ctrl.hpp"
#include "app/shell/main_ctrl.hpp"
#include "app/shell/user_ctrl.hpp"
#include "app/shell/user_info_service.hpp"
#include "app/shell/user_service.hpp"
#include "app/shell/version_service.hpp"
#include "app/shop/order_service.hpp"
#include "assets/asset_cache_service.hpp"
#include "assets/resource_service.hpp"
#include "framework/bus_names.hpp"
#include "framework/core.hpp"
#include "framework/debug_service.hpp"
#include "framework/setting_service.hpp"
#include "net/rest_service.hpp"
#include "net/socket_service.hpp"

namespace citywalk {

void CoreLoader::InitService() {
  Core& core = *Core::Instance;
  // Storage and settings stand at the head, the same pair that opens Register in start.cpp.
  core.AddService<PersistenceService>();
  core.AddService<SettingService>();
  core.AddService<AssetCacheService>();
  core.AddService<DebugService>();
  // The qualifier is needed: inside this method the plain name InitService finds the method
  // itself, not the service class.
  core.AddService<citywalk::InitService>();
  core.AddService<ResourceService>();
  core.AddService<RestService>();
  core.AddService<SocketService>();
  core.AddService<GuiService>();
  core.AddService<LBSService>();
  core.AddService<MapService>();
  core.AddService<BrowseService>();
  core.AddService<LoveService>();
  core.AddService<UserService>();
  core.AddService<UserInfoService>();
  core.AddService<LineService>();
  core.AddService<RouteService>();
  core.AddService<AudioService>();
  core.AddService<OrderService>();
  core.AddService<VersionService>();
  core.AddService<CommonService>();
}

void CoreLoader::InitController() {
  Core& core = *Core::Instance;
  // LoginCtrl::Instance looks the controller up by this type and name and dereferences the result,
  // so both have to match that lookup.
  core.AddController<LoginCtrl>(CtrlName::LoginCtrl);
  core.AddController<CommonCtrl>(CtrlName::CommonCtrl);
  core.AddController<GuideCtrl>(CtrlName::GuideCtrl);
  core.AddController<UserCtrl>(CtrlName::UserCtrl);
  core.AddController<MineCtrl>(CtrlName::MineCtrl);
  core.AddController<MainCtrl>(CtrlName::MainCtrl);
  // The name is not the class's own. MainGui and UIStarter send their download commands to
  // AssetDownLoadCtrl, so a change here has to be made there too.
  core.AddController<AssetBundleLoadCtrl>(CtrlName::AssetDownLoadCtrl);
}

}  // namespace citywalk
