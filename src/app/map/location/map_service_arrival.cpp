#include "app/map/location/location_manager.hpp"
#include "app/map/location/map_service.hpp"
#include "app/map/screen/map_ctrl.hpp"
#include "app/map/screen/map_root_gui.hpp"
#include "app/town/lines/audio_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "framework/developer/debugger.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
namespace {

constexpr int kNone = -1, kZoomTipMetres = 19;

const char* NameOf(PointType kind) {
  switch (kind) {
    case PointType::Site:
      return "站点";
    case PointType::Explore:
      return "探索";
    case PointType::Expert:
      return "大咖点";
    case PointType::PublicPlace:
      return "公共点";
    default:
      return "景点";
  }
}

template <class Point>
constexpr bool kHasRadius = requires(Point point) {
  point.trigger_radius;
};

// The one within its radius that is nearest, the first of several. `least` becomes the way to any of them.
template <class Point, class Wanted>
std::shared_ptr<Point> Nearest(const MapService& map, const std::vector<std::shared_ptr<Point>>& points,
                               int& least, Wanted wanted) {
  std::shared_ptr<Point> found;
  int way = std::numeric_limits<int>::max();
  if (!map.IsUserPosInArea()) return found;
  for (auto& point : points) {
    if (!wanted(*point)) continue;
    int metres = map.DistanceLocation(point->pos_in_unity_map);
    if (metres < 0) continue;
    float radius = MapService::ArriveMinDis;
    if constexpr (kHasRadius<Point>) {
      least = std::min(least, metres);
      if (point->trigger_radius != 0) radius = static_cast<float>(point->trigger_radius);
    }
    if (metres >= radius || metres >= way) continue;
    way = metres;
    found = point;
  }
  return found;
}

template <class Point>
int NearestId(const MapService& map, const std::vector<std::shared_ptr<Point>>& points, int& least) {
  auto found = Nearest(map, points, least, [](Point&) { return true; });
  return found && found->id != 0 ? found->id : kNone;
}

}  // namespace

void MapService::CheckPos() {
  if (!UserMapPos || UserMapPos == preUserMapPos_) return;
  if (LocationManager::HasInstance() && LocationManager::Instance().Guesses()) return;
  // The points are still those of the area that the visitor has left.
  if (!MapCtrl::ShowsArea()) return;
  preUserMapPos_ = UserMapPos;
  minADist_ = std::numeric_limits<int>::max();
  auto& settings = *SettingService::Instance;
  auto stays = [this] { return std::tuple(arriveSiteId, arriveExploreId, arriveExpertId); };
  auto before = stays();
  CheckArriveSiteAsync(kNone);
  CheckArriveExploreAsync(kNone);
  CheckArriveExpertAsync(kNone);
  changeStay(PointType::PublicPlace, arrivePublicId, NearestId(*this, PublicPlaceSiteDtos, minADist_));
  if (settings.Remind()) changeStay(PointType::Place, arrivePlaceId, NearestId(*this, placeDtos_, minADist_));

  if (!CoreSettings::ReFTipMap || settings.TipMapCount() != 0 || minADist_ > kZoomTipMetres) return;
  // It is for who looks at the map: not for who has just arrived, and gets a page.
  if (stays() != before || (MapRootGui::Instance && !MapRootGui::Instance->IsFree())) return;
  TipManager::Tell("放大地图，可更清晰查看点位");
  settings.SetTipMapCount(1);
}

// Handlers still find the old id.
void MapService::changeStay(PointType kind, int& stay, int now) {
  if (now == stay) return;
  OnStayChanged(kind, stay, now);
  Debugger::Log("离开{0}ID = {1}, 到达{0}ID = {2}", NameOf(kind), stay, now);
  stay = now;
}

// Whoever comes back to the station that they left isn't told again.
void MapService::CheckArriveSiteAsync(int arriveId) {
  bool given = arriveId != kNone;
  if (!given) {
    auto site = Nearest(*this, lineSiteDtos_, minADist_, [](LineSite& site) {
      return site.is_virtual_gps != 1 && (!site.is_complete || site.is_more || CoreSettings::ReSite) &&
             site.IsShow();
    });
    if (site) arriveId = site->tourism_site_id;
    if (arriveId != kNone && arriveId == cacheArriveSiteId) {
      arriveSiteId = arriveId;
      return;
    }
  }
  if (given && arriveId == arriveSiteId) arriveSiteId = kNone;  // the button's arrival is told each time
  if (arriveId == arriveSiteId) return;
  changeStay(PointType::Site, arriveSiteId, arriveId);
  Core::Instance->SendCommandIfThere(CtrlName::RouteStationCtrl, CmdName::Line_RefreshNotice, {arriveId});
  if (!given && arriveId != kNone) cacheArriveSiteId = arriveId;
}

// The button's arrival is told each time, and the visitor goes on to stand where they stand. Whoever wants no
// hints still stands there.
void MapService::CheckArriveExploreAsync(int arriveId) {
  if (arriveId != kNone) return OnStayChanged(PointType::Explore, arriveExploreId, arriveId);
  auto point = Nearest(*this, exploreDtos_, minADist_, [](ExploreDto& point) {
    return point.is_virtual_gps != 1 && (!point.is_complete || CoreSettings::ReExplore) && point.IsShow();
  });
  int now = point ? point->id : kNone;
  if (!SettingService::Instance->Remind()) return void(arriveExploreId = now);
  changeStay(PointType::Explore, arriveExploreId, now);
}

void MapService::CheckArriveExpertAsync(int arriveId) {
  if (arriveId != kNone) return OnStayChanged(PointType::Expert, arriveExpertId, arriveId);
  auto expert = Nearest(*this, ExpertDtos, minADist_, [](ExpertDto& expert) {
    return expert.is_virtual_gps != 1 &&
           (expert.is_more || expert.is_talent_complete != 1 || CoreSettings::ReExpert) && expert.IsShow();
  });
  int now = expert ? expert->id : kNone;
  if (now != arriveExpertId && AudioService::Instance)
    AudioService::Instance->AudioBtnHeadImgStr = expert ? expert->head_img : "";
  if (now != kNone && now == cacheArriveExpertId) {
    arriveExpertId = now;
    return;
  }
  changeStay(PointType::Expert, arriveExpertId, now);
  if (now != kNone) cacheArriveExpertId = now;
}

void MapService::RefreshlineSite(int stay) {
  auto site = LineService::Instance->GetLineSiteDetail(stay);
  if (!site) return;
  site->Reach();
  if (site->line_controlled && !LineService::Instance->IsCustomLine())  // its part of the way comes with it
    Core::Instance->PostNotification(NotificationName::ViewMapLinePoses);
  Core::Instance->PostNotification(NotificationName::MapUpdateItems);
}

}  // namespace citywalk
