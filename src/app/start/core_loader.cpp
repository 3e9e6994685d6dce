#include "app/start/core_loader.hpp"

#include "app/account/login_ctrl.hpp"
#include "app/account/user_ctrl.hpp"
#include "app/account/user_info_service.hpp"
#include "app/account/user_service.hpp"
#include "app/ar/cards/item_ctrl.hpp"
#include "app/ar/explore/gui_service.hpp"
#include "app/common/common_ctrl.hpp"
#include "app/common/common_service.hpp"
#include "app/guide/audio/auto_voice_ctrl.hpp"
#include "app/guide/station/route_station_ctrl.hpp"
#include "app/lines/authoring/map_line_data_service.hpp"
#include "app/main/main_ctrl.hpp"
#include "app/map/download/asset_bundle_load_ctrl.hpp"
#include "app/map/levels/map_info_service.hpp"
#include "app/map/location/map_service.hpp"
#include "app/map/screen/map_ctrl.hpp"
#include "app/mine/mine_ctrl.hpp"
#include "app/newcomers/gifts/novice_service.hpp"
#include "app/places/browse_service.hpp"
#include "app/places/comments/comment_ctrl.hpp"
#include "app/places/comments/comment_service.hpp"
#include "app/places/love_service.hpp"
#include "app/places/place_ctrl.hpp"
#include "app/places/scenic/note_ctrl.hpp"
#include "app/places/scenic/scenic_spot_service.hpp"
#include "app/places/search/search_ctrl.hpp"
#include "app/points/weather/weather_ctrl.hpp"
#include "app/points/weather/weather_service.hpp"
#include "app/rewards/awards/award_ctrl.hpp"
#include "app/rewards/favourites/collection_ctrl.hpp"
#include "app/rewards/mail/email_ctrl.hpp"
#include "app/rewards/sharing/activity_share_service.hpp"
#include "app/shop/controller/order_ctrl.hpp"
#include "app/shop/controller/self_guide_package_ctrl.hpp"
#include "app/shop/food/fine_food_ctrl.hpp"
#include "app/shop/service/order_service.hpp"
#include "app/shop/service/pay_service.hpp"
#include "app/start/init_service.hpp"
#include "app/story/dialogue/dialog_options_red_ctrl.hpp"
#include "app/story/dialogue/dialog_options_red_service.hpp"
#include "app/town/area/explore_event_service.hpp"
#include "app/town/area/lbs_service.hpp"
#include "app/town/guide_ctrl.hpp"
#include "app/town/lines/audio_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "app/town/lines/route_service.hpp"
#include "assets/asset_cache_service.hpp"
#include "assets/resource_service.hpp"
#include "framework/developer/debug_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/settings/setting_service.hpp"
#include "net/rest_service.hpp"
#include "net/socket_service.hpp"
#include "net/version_service.hpp"

namespace citywalk {
namespace {

// One that is there already gives way, with all that it knows.
template <class T>
void Add(const char* name) {
  Core::Instance->RemoveController(name);
  Core::Instance->AddController<T>(name);
}

}  // namespace

// In this order they are set up.
void CoreLoader::InitService() {
  Core& core = *Core::Instance;
  core.AddService<PersistenceService>();
  core.AddService<SettingService>();
  core.AddService<AssetCacheService>();
  core.AddService<DebugService>();
  core.AddService<citywalk::InitService>();
  core.AddService<ResourceService>();
  core.AddService<RestService>();
  core.AddService<SocketService>();
  core.AddService<GuiService>();
  core.AddService<LBSService>();
  core.AddService<PayService>();
  core.AddService<BrowseService>();
  core.AddService<LoveService>();
  core.AddService<CommentService>();
  core.AddService<UserService>();
  core.AddService<ActivityShareService>();
  core.AddService<ActivityInviteService>();
  core.AddService<MapInfoService>();
  core.AddService<PlaceService>();
  core.AddService<PublicPlaceService>();
  core.AddService<UserInfoService>();
  core.AddService<SelfGuideTourService>();
  core.AddService<OrderService>();
  core.AddService<LineService>();
  core.AddService<ScenicSpotService>();
  core.AddService<WeatherService>();
  core.AddService<RouteService>();
  core.AddService<ExploreEventService>();
  core.AddService<VersionService>();
  core.AddService<CommonService>();
  core.AddService<MapService>();
  core.AddService<AudioService>();
  core.AddService<NoviceService>();
  core.AddService<DialogOptionsRedService>();
}

void CoreLoader::InitController() {
  MapLineDataService::Inst = std::make_unique<MapLineDataService>();
  Core::Instance->AddController<LoginCtrl>(CtrlName::LoginCtrl);  // keeps the consent for the run
  Add<UserCtrl>(CtrlName::UserCtrl);
  Add<CommonCtrl>(CtrlName::CommonCtrl);
  Add<AssetBundleLoadCtrl>(CtrlName::AssetDownLoadCtrl);
  Add<MapCtrl>(CtrlName::MapCtrl);
  Add<MainCtrl>(CtrlName::MainCtrl);
  Add<AutoVoiceCtrl>(CtrlName::AutoVoiceCtrl);
  Add<MineCtrl>(CtrlName::MineCtrl);
  Add<RouteStationCtrl>(CtrlName::RouteStationCtrl);
  Add<SelfGuidePackageCtrl>(CtrlName::SelfGuidePackageCtrl);
  Add<AwardCtrl>(CtrlName::AwardCtrl);
  Add<ItemCtrl>(CtrlName::ItemCtrl);
  Add<EmailCtrl>(CtrlName::EmailCtrl);
  Add<SearchCtrl>(CtrlName::SearchCtrl);
  Add<CommentCtrl>(CtrlName::CommentCtrl);
  Add<PlaceCtrl>(CtrlName::PlaceCtrl);
  Add<NoteCtrl>(CtrlName::NoteCtrl);
  Add<WeatherCtrl>(CtrlName::WeatherCtrl);
  Add<GuideCtrl>(CtrlName::GuideCtrl);
  Add<OrderCtrl>(CtrlName::OrderCtrl);
  Add<FineFoodCtrl>(CtrlName::FineFoodCtrl);
  Add<CollectionCtrl>(CtrlName::CollectionCtrl);
  Add<DialogOptionsRedCtrl>(CtrlName::DialogOptionsRedCtrl);
}

}  // namespace citywalk
