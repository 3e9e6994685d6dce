#include "app/map/screen/point_clicks.hpp"

#include "app/guide/arrival/arrive_remind_gui.hpp"
#include "app/main/main_gui.hpp"
#include "app/map/levels/map_point_scale.hpp"
#include "app/map/location/map_service.hpp"
#include "app/map/screen/map_root_gui.hpp"
#include "app/points/layers/point_manager.hpp"
#include "app/town/area/place_service.hpp"
#include "app/town/records/click_poi_dto.hpp"
#include "framework/developer/debugger.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/utils/engine_utils.hpp"
#include "records/lookup.hpp"

namespace citywalk {
HOST_COMPONENT(PointClicks);

namespace {

PlaceType KindOf(PointType kind) {
  switch (kind) {
    case PointType::Explore:
      return PlaceType::Explore;
    case PointType::Place:
      return PlaceType::Place;
    case PointType::Site:
      return PlaceType::Site;
    case PointType::Expert:
      return PlaceType::Expert;
    default:
      return PlaceType::Accommodation;  // any service point
  }
}

bool IsOfLine(PointType kind) {
  return kind == PointType::Explore || kind == PointType::Site || kind == PointType::Expert;
}

std::string PosOf(const DataPoint& point) {
  if (auto* place = dynamic_cast<const DataPlace*>(&point)) return place->placeDto.front()->PosInMapUI();
  if (auto* found = dynamic_cast<const DataExplore*>(&point)) return found->exploreDto.front()->PosInMapUI();
  if (auto* service = dynamic_cast<const DataPublic*>(&point)) return service->publicPlaceDto->PosInMapUI();
  if (auto* site = dynamic_cast<const DataSite*>(&point)) return site->lineSite->PosInMapUI();
  return dynamic_cast<const DataExpert&>(point).expertDto->PosInMapUI();
}

// A point of a group has no marker that could be found.
template <class Data, class Record>
SharedPoint Alone(const std::shared_ptr<Record>& record,
                  std::vector<std::shared_ptr<Record>> Data::*records) {
  if (!record) return nullptr;
  auto point = std::make_shared<Data>();
  ((*point).*records).push_back(record);
  return point;
}

SharedPoint Wanted(const ClickPoiDto& click) {
  MapService& map = *MapService::Instance;
  switch (click.itemType) {
    case PointType::PlaceTogether:
      return Alone(click.place, &DataPlace::placeDto);
    case PointType::ExploreTogether:
      return Alone(click.explore, &DataExplore::exploreDto);
    case PointType::Place:  // also one without a marker of its own, at the spot of a find
      return Alone(WithId(map.PlaceDtos(), click.itemId), &DataPlace::placeDto);
    default:
      if (auto point = PointManager::Instance->Find(KindOf(click.itemType), click.itemId)) return point;
  }
  if (click.itemType == PointType::Explore)
    return Alone(WithId(map.ExploreDtos(), click.itemId), &DataExplore::exploreDto);
  auto service =
      click.itemType == PointType::PublicPlace ? WithId(map.PublicPlaceDtos, click.itemId) : nullptr;
  return service ? std::make_shared<DataPublic>(service) : nullptr;
}

void MeetAgain(int expert) { GuiManager::Instance->Open<ArriveRemindGui>({PopupType::ExpertPoint, expert}); }

}  // namespace

void PointClicks::Loaded() {
  BaseComponent::Loaded();
  Core::Instance->AddObserver(NotificationName::ClickPoi, {this, &PointClicks::onClickPoi});
  for (const char* past : {NotificationName::ClearItems, NotificationName::ExploreAr_Complete})
    Core::Instance->AddObserver(past, {this, [this](const Args&) { instructionPop->ClosePoiView(); }});
  // Who arrives somewhere is told of that place. A sight or a service point that one passes opens no page.
  MapService::Instance->OnStayChanged.Add(this, [this](const StayChanges& news) {
    if (std::ranges::any_of(news, &StayChange::Arrives)) instructionPop->ClosePoiView();
  });
}

void PointClicks::OnUpdate() {
  instructionPop->Scale = MapPointScale::Instance->curScale;
  if (MainGui* main = MainGui::Instance) main->mapBtns->SetActive(!HasWindow());
}

void PointClicks::onClickPoi(const Args& args) {
  auto click = args.Get<ClickPoiDto>(0);
  auto& levels = MapService::Instance->MapDtos();
  SharedPoint point = Wanted(click);
  auto place = EngineUtils::ToVector2(point ? PosOf(*point) : click.loc);
  if (!place || levels.empty())
    return Debugger::LogError("no point {} of kind {} on the map", click.itemId, int(click.itemType));

  // The markers are there from the second level on; a group without a nearer level falls apart on the last.
  MapPointScale& zoom = *MapPointScale::Instance;
  bool splits = click.togetherMapLevel >= static_cast<float>(levels.size());
  float least = splits ? zoom.SplitScale() : levels.front()->end_proportion;
  float target = click.maxMapLevel ? zoom.MaxScale : std::max(zoom.curScale, least);
  bool opens = click.siteOpenPop;
  if (click.itemType == PointType::Expert && Core::Instance->IRouteState == 1)  // from the story's list
    return MapRootGui::Instance->MoveTo(*place, target, {this, [id = click.itemId] { MeetAgain(id); }});
  if (point && opens && IsOfLine(click.itemType)) {  // its window is tall
    constexpr float kLower = 100;
    place->y += kLower * levels.front()->proportion / zoom.Limited(target);
  }
  MapRootGui::Instance->MoveTo(*place, target, {this, [this, point, opens] {
                                                  if (point) open(point, opens);
                                                }});
}

void PointClicks::open(const SharedPoint& point, bool siteOpenPop) {
  Core::Instance->PostNotification(NotificationName::HidePublicPlacePanel);
  if (auto place = std::dynamic_pointer_cast<DataPlace>(point))
    return instructionPop->SetPlace(place->placeDto.front(), false);
  if (auto explore = std::dynamic_pointer_cast<DataExplore>(point))
    return instructionPop->SetExploreItemData(explore->exploreDto.front(), explore, false);
  if (auto service = std::dynamic_pointer_cast<DataPublic>(point)) {
    auto& kinds = PlaceService::PublicPlaceTypeToPlaceType;
    auto kind = kinds.find(service->publicPlaceDto->type);
    if (kind != kinds.end()) instructionPop->SetPublicPlaceData(kind->second, service->publicPlaceDto, false);
  }
  if (auto site = std::dynamic_pointer_cast<DataSite>(point); site && siteOpenPop)
    instructionPop->SetSiteItemData(site->lineSite, false);
  if (auto expert = std::dynamic_pointer_cast<DataExpert>(point))
    instructionPop->SetExpertItemData(expert->expertDto, false);
}

}  // namespace citywalk
