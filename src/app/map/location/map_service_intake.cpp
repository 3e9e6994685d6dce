#include "app/channel/socket_helper.hpp"
#include "app/guide/station/route_station_ctrl.hpp"
#include "app/map/location/map_service.hpp"
#include "app/town/area/lbs_service.hpp"
#include "app/town/area/map_pos_service.hpp"
#include "app/town/guide_ctrl.hpp"
#include "framework/kernel/account.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "net/socket_service.hpp"

namespace citywalk {
namespace {

constexpr double kAreaMetres = 1000;  // around the middle, when the map doesn't say

}  // namespace

// Voice and fellow players get every fix; the map only those that the filter lets pass.
void MapService::UpdateLocation(double longitude, double latitude, bool enablePlayVoice) {
  if (account().IsLogin() && enablePlayVoice) setPlayVoice(longitude, latitude);
  CurLn = longitude;
  CurLa = latitude;
  if (SocketService::Instance && SocketService::Instance->bConnected()) SocketHelper::Instance->SendPlace();
  locate(longitude, latitude);
}

void MapService::locate(double longitude, double latitude) {
  auto fix = LBSService::Instance->GetLastLocationInfo(longitude, latitude);
  if (!fix) return;
  IsLocationService = true;
  if (!MapPosService::Instance().Known(0)) return;
  UserMapPos = MapPosService::Instance().GetMapPos(0, fix->x, fix->y);
  if (GuideCtrl::TravelGuideRuns()) return;  // it moves the map itself
  SetNearByCenterType(GetNearbyCenter());
  CheckPos();
}

bool MapService::IsUserPosInArea() const {
  if (!UserMapPos || mapDtos_.empty()) return false;
  auto& level = *mapDtos_.front();
  return std::abs(UserMapPos->x) * 2 <= level.pixel_width &&
         std::abs(UserMapPos->y) * 2 <= level.pixel_height;
}

glm::dvec2 MapService::UserPos() const {
  if (!UserMapPos) return {0, 0};
  return MapPosService::Instance().GetLatitudeAndLongitude(0, *UserMapPos);
}

int MapService::metresTo(glm::dvec2 place) const {
  glm::dvec2 user = UserPos();
  return static_cast<int>(LBSService::GetDistance(user.x, user.y, place.x, place.y));
}

int MapService::DistanceLocation(std::string_view locStr) const {
  auto place = IsUserPosInArea() ? TwoNumbers(locStr) : std::nullopt;
  return place ? metresTo(*place) : -1;
}

int MapService::DistanceCenterLocation() const {
  return IsUserPosInArea() ? metresTo(MapPosService::Instance().GetLatitudeAndLongitude(0, {0, 0})) : -1;
}

// `JustArrived` once, whenever the visitor comes in from outside.
NearbyCenterType MapService::GetNearbyCenter() {
  if (!IsLocationService) return nearby_;
  double range = mapDtos_.empty() ? kAreaMetres : mapDtos_.front()->range;
  int distance = DistanceCenterLocation(), before = std::exchange(preDistance_, distance);
  if (distance < 0 || distance > range) return NearbyCenterType::Unreachable;
  return before < 0 || before >= range ? NearbyCenterType::JustArrived : NearbyCenterType::WithinRange;
}

// A new line is told anew.
void MapService::SetNearByCenterType(NearbyCenterType value) {
  auto* line = RouteStationCtrl::Instance.Get();
  bool known = !line || line->nearbyCenterType != NearbyCenterType::None;
  if (std::exchange(nearby_, value) == value && known) return;
  Core::Instance->SendCommandIfThere(CtrlName::RouteStationCtrl, CmdName::Line_NearByCenterType, {value});
}

}  // namespace citywalk
