#include "app/points/layers/point_manager.hpp"

#include "app/main/main_gui.hpp"
#include "app/map/levels/map_point_scale.hpp"
#include "app/map/location/location_manager.hpp"
#include "app/map/route/map_round.hpp"
#include "app/map/screen/map_ctrl.hpp"
#include "app/map/screen/map_root_gui.hpp"
#include "app/town/area/map_pos_service.hpp"
#include "app/town/area/place_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(PointManager);

namespace {

// The records of both lists, each once; the first one of an id counts.
template <class List>
List Joined(List list, const List& more) {
  std::set<int> known;
  list.insert(list.end(), more.begin(), more.end());
  std::erase_if(list, [&](auto& record) { return !known.insert(record->id).second; });
  return list;
}

// The group that stands for a point on this level. Of several the server's last one counts.
std::shared_ptr<TogetherDto> GroupOf(const std::string& together, const PlaceTogetherList& groups,
                                     int level) {
  auto ids = SplitAtCommas(together);
  std::shared_ptr<TogetherDto> found;
  for (auto& group : groups)
    if (group->layer == level + 1 && std::ranges::count(ids, std::to_string(group->id))) found = group;
  return found;
}

// A marker for each point that is in no group, and one for each group, where its first point comes.
template <class Data, class Record>
PointItems Grouped(const std::vector<std::shared_ptr<Record>>& points, const PlaceTogetherList& groups,
                   int level, std::shared_ptr<TogetherDto> Data::*group,
                   std::vector<std::shared_ptr<Record>> Data::*members) {
  PointItems markers;
  std::map<std::shared_ptr<TogetherDto>, std::shared_ptr<Data>> made;
  for (auto& point : points) {
    auto together = GroupOf(point->together, groups, level);
    std::shared_ptr<Data> marker = together ? made[together] : nullptr;
    if (!marker) {
      marker = std::make_shared<Data>();
      (*marker).*group = together;
      if (together) made[together] = marker;
      markers.push_back(marker);
    }
    ((*marker).*members).push_back(point);
  }
  return markers;
}

// A marker for each record.
template <class Data, class Record>
PointItems Single(const std::vector<std::shared_ptr<Record>>& records) {
  PointItems markers;
  for (auto& record : records) markers.push_back(std::make_shared<Data>(record));
  return markers;
}

constexpr Rect kPin{{-32, 2}, {64, 72}};  // in units of the screen, from the point

Rect Moved(Rect place, glm::vec2 by) { return {place.Min + by, place.Size}; }

// Where the words of the markers may stand: whole in view, under no button, on nobody else's pin or words.
// Whoever comes first keeps the room.
class Places {
 public:
  Places(const Rect& view, const std::vector<Rect>& buttons) : view_(view) {
    for (auto& button : buttons) taken_.push_back({button, nullptr});
  }
  void Take(const Rect& place, const ItemPoi& by) { taken_.push_back({place, &by}); }
  ItemPointBase::Room RoomFor(const ItemPoi& marker, glm::vec2 point) {
    return [this, &marker, point](const Rect& words) {
      Rect place = Moved(words, point);
      bool free = view_.Contains(place.Min) && view_.Contains(place.Max()) &&
                  std::ranges::none_of(taken_, [&](const Taken& other) {
                    return other.By != &marker && other.Place.Overlaps(place);
                  });
      if (free) Take(place, marker);
      return free;
    };
  }

 private:
  struct Taken {
    Rect Place;
    const ItemPoi* By;
  };
  Rect view_;
  std::vector<Taken> taken_;
};

}  // namespace

void PointManager::Loaded() {
  BaseComponent::Loaded();
  std::vector<Ref<Node>> levels;
  for (const char* level : {"Map1/MapPosStateList", "Map2/MapPosStateList"})
    if (auto* markers = mapContent->Find(level)) levels.emplace_back(markers);
  if (containers_.empty()) SetLayerSum(std::move(levels));
  mapScrollRect->onValueChanged.Add(this, [this](glm::vec2) { RefleshPoints(scale_); });
  Core& core = *Core::Instance;
  core.AddObserver(NotificationName::ClearItems, {this, &PointManager::clearItems});
  core.AddObserver(NotificationName::MapUpdateItems, {this, &PointManager::onUpdateItems});
  core.AddObserver(NotificationName::MapUpdateItemsComplete, {this, &PointManager::drawAll});
  core.AddObserver(NotificationName::UpdatePlaceTypeComplete, {this, &PointManager::drawAll});
  core.AddObserver(NotificationName::UpdatePlaceType, {this, &PointManager::updatePlaceType});
  core.AddObserver(NotificationName::ClearPlaceType, {this, &PointManager::clearPlaceType});
  core.AddObserver(NotificationName::UpdatePlaceHaveLine, {this, &PointManager::updatePlaceHaveLine});
}

void PointManager::SetLayerSum(std::vector<Ref<Node>> mapPosStateList) {
  containers_ = std::move(mapPosStateList);
  PointLayers.clear();
  ResetObject();
}

void PointManager::AddPointLayer(int layer, PointType kind, const PointItems& items) {
  PointLayers.try_emplace(layer, layer).first->second.AddPointItems(kind, items);
}

SharedPoint PointManager::Find(PlaceType placeType, int itemId) const {
  for (auto& [level, layer] : PointLayers)
    if (auto point = layer.GetPointItemById(placeType, itemId)) return point;
  return nullptr;
}

// New points

void PointManager::resetData() {
  for (auto& [level, layer] : PointLayers) layer.Reset();
}

void PointManager::clearItems(const Args&) {
  resetData();
  CleanGOMultSiteStart();
  drawAll();
}

void PointManager::onUpdateItems(const Args&) {
  updating_.Stop();
  updating_ = updateItems();
}

// The map waits for the answer, whatever a bad record does.
Task<> PointManager::updateItems() {
  Guard("the points of the map", [this] { gather(); });
  co_await LineService::Instance->UpdateLineClues();
  Core::Instance->PostNotification(NotificationName::MapUpdateItemsComplete);
}

void PointManager::gather() {
  resetData();
  CleanGOMultSiteStart();
  MapService& map = *MapService::Instance;
  LineService& lines = *LineService::Instance;
  map.ExpertDtos = lines.GetExpertDtos();
  map.SetExploreInfo(lines.GetArDtos());
  map.SetPlaceInfo(Joined(lines.GetPlaceDtos(), map.LineOffPlaceDtos));
  map.PublicPlaceDtos = Joined(lines.GetPublicPlaceDtos(), map.LineOffPublicPlaceDtos);
  for (auto& point : map.PublicPlaceDtos)
    if (auto kind = PlaceService::PublicPlaceTypeToPlaceType.find(point->type);
        kind != PlaceService::PublicPlaceTypeToPlaceType.end())
      point->placeType = kind->second;
  if (lines.MapLine()) map.SetLineSiteInfo(lines.GetChooseRouteStation());
  MapCtrl::Instance->ProcessDict();
  updateArea();
  if (lines.HaveRouteLine() || CoreSettings::RePointAll) updateLine();
}

void PointManager::updateArea() {
  updatePlaceItem();
  updatePublicPlaceItem();
}

void PointManager::updateLine() {
  updateExploreItem();
  updateSiteItem();
  updateExpertItem();
}

template <class Make>
void PointManager::rebuild(PointType kind, const Make& make) {
  for (auto& [level, layer] : PointLayers) layer.RemoveAllPointItems(kind);
  for (int level = 1; level < LayerSum(); ++level) AddPointLayer(level, kind, make(level));
}

// Of a story for several players only some single points are shown.
void PointManager::updateExploreItem() {
  MapService& map = *MapService::Instance;
  rebuild(PointType::Explore, [&](int level) {
    ExploreList points = map.ExploreDtos();
    if (LineService::Instance->IsMutiPlay())
      std::erase_if(points, [](auto& point) {
        return point->is_show != 1 && (point->together.empty() || point->together == "0");
      });
    return Grouped(points, map.ExploreTogether, level, &DataExplore::exploreTogetherDto,
                   &DataExplore::exploreDto);
  });
}

void PointManager::updatePlaceItem() {
  MapService& map = *MapService::Instance;
  rebuild(PointType::Place, [&](int level) {
    return Grouped(map.PlaceDtos(), map.PlaceTogether, level, &DataPlace::placeTogetherDto,
                   &DataPlace::placeDto);
  });
}

void PointManager::updatePublicPlaceItem() {
  PublicPlaceList points = MapService::Instance->PublicPlaceDtos;
  if (!isLine_) std::erase_if(points, [](auto& point) { return point->placeType == PlaceType::Service; });
  rebuild(PointType::PublicPlace, [&](int) { return Single<DataPublic>(points); });
}

void PointManager::updateSiteItem() {
  auto& sites = MapService::Instance->LineSiteDtos();
  for (auto& site : sites) {
    site->poi_win_type = PoiWinType::Site;
    site->point_info_win_type = PointInfoWinType::Site;
  }
  rebuild(PointType::Site, [&](int) { return Single<DataSite>(sites); });

  // Until the roles are chosen the players meet at its start.
  LineService& lines = *LineService::Instance;
  CleanGOMultSiteStart();
  if (!lines.WaitsForRoles()) return;
  auto travel = LineService::Instance->travelInfoDto;
  if (travel && !travel->pos_in_unity_map.empty()) starting_ = createStartSite(travel->pos_in_unity_map);
}

void PointManager::updateExpertItem() {
  rebuild(PointType::Expert, [&](int) { return Single<DataExpert>(MapService::Instance->ExpertDtos); });
}

void PointManager::updatePlaceType(const Args& args) {
  auto kind = args.Get<PlaceType>(0);
  if (kind == PlaceType::Site) {
    isLine_ = !MapService::Instance->LineSiteDtos().empty();
    updateArea();
    updateLine();
  } else if (kind == PlaceType::Explore || kind == PlaceType::Place) {
    updateExploreItem();
    updatePlaceItem();
  } else {
    updatePublicPlaceItem();
    Core::Instance->PostNotification(NotificationName::UpdatePlaceTypeComplete);
  }
}

void PointManager::clearPlaceType(const Args&) {
  for (auto& [level, layer] : PointLayers) layer.ResetOutBaseByAdd();
  drawAll();
}

void PointManager::updatePlaceHaveLine(const Args& args) {
  isLine_ = args.Get<bool>(0);
  LocationManager::Instance().SetOn(!isLine_ || SettingService::Instance->InteractiveMode() !=
                                                    InteractiveMode::OnlyWatch);
}

// The start of a story for several players

Task<> PointManager::createStartSite(std::string place) {
  auto where = TwoNumbers(place);
  int levels = std::min<int>(LayerSum(), MapService::Instance->MapDtos().size());
  for (int level = 0; where && level < levels; ++level) {
    auto made = co_await GuiManager::Instance->CreateUINode("SiteStartItem", containers_[level]);
    if (!made) continue;
    made->SetAnchoredPosition(MapPosService::Instance().GetMapPos(level, where->x, where->y));
    made->SetScale(markerScale_);
    OnTap(*this, *made, {this, [] { GuiManager::Instance->Open("RoleSelectGui"); }});
    startSites_.push_back(made);
  }
}

void PointManager::CleanGOMultSiteStart() {
  starting_.Stop();
  for (auto& start : std::exchange(startSites_, {}))
    if (start) start->Destroy();
}

// Drawing

void PointManager::drawAll(const Args&) {
  if (MapRootGui::Instance) MapRootGui::Instance->DestroyBubble();  // the new markers have their own
  ResetObject();
  for (int level = 0; level < LayerSum(); ++level) DrawPoiItem(false, level);
}

void PointManager::ResetObject() {
  for (auto& markers : containers_)
    for (auto* marker : markers->GetBelow<ItemPoi>()) marker->node().DestroyNow();
  posStateItems_.clear();
}

// A map with a single level has there what others have on the second one.
Node& PointManager::container(int level) const {
  return *containers_[MapService::Instance->MapDtos().size() == 1 ? 0 : level];
}

// The level grows with the zoom, its markers don't.
void PointManager::OnLateUpdate() {
  if (--crowded_ <= 0) makeRoom();
  for (auto& markers : containers_) {
    float scale = markers->Parent()->LocalScale().x;
    if (!markers->ActiveInTree() || scale == scale_) continue;
    MapPointsScale(1 / scale);
    RefleshPoints(scale);
  }
}

void PointManager::DrawPoiItem(bool noneClick, int level) {
  auto layer = PointLayers.find(level);
  if (layer == PointLayers.end()) return;
  for (auto& item : layer->second.GetPointItems()) {
    auto members = level + 1 == LayerSum() ? item->Members() : PointItems();
    add(item, level, members.empty() ? ShownAt::Always : ShownAt::Far, noneClick);
    for (auto& member : members) add(member, level, ShownAt::Near, noneClick);
  }
}

void PointManager::add(const SharedPoint& item, int level, ShownAt zooms, bool noneClick) {
  auto& marker = container(level).Add("Item").Add<ItemPoi>();
  marker.shownAt = zooms;
  onPointItem(item, marker, noneClick);
}

Task<> PointManager::onPointItem(SharedPoint item, Ref<ItemPoi> marker, bool noneClick) {
  marker->node().SetScale(markerScale_);
  if (!co_await marker->SetItem(item, noneClick) || !marker) co_return;
  marker->Look().Say(ItemPointBase::NoRoom);  // until it is their turn
  posStateItems_.push_back(marker);
  RefleshPoints(scale_);
}

void PointManager::MapPointsScale(float scale) {
  markerScale_ = scale;
  for (auto& marker : posStateItems_)
    if (marker) marker->node().SetScale(scale);
  for (auto& start : startSites_)
    if (start) start->SetScale(scale);
}

Rect PointManager::GetRect() const {
  glm::vec2 view = mapScrollRect->node().Size();
  return {-mapContent->AnchoredPosition() - view * 0.5f, view};
}

// With a margin, so that a marker is there before its place comes into view.
void PointManager::RefleshPoints(float scale) {
  scale_ = scale;
  if (scale <= 0) return;
  constexpr float kMargin = 0.1f;
  Rect view = GetRect();
  glm::vec2 margin = view.Size * kMargin;
  Rect seen = Between((view.Min - margin) / scale, (view.Max() + margin) / scale);
  std::erase_if(posStateItems_, [](auto& marker) { return !marker; });
  const MapPointScale& zoom = *MapPointScale::Instance;
  ShownAt other = zoom.curScale >= zoom.SplitScale() ? ShownAt::Far : ShownAt::Near;
  for (auto& marker : posStateItems_)
    marker->node().SetActive(marker->shownAt != other && seen.Overlaps(marker->rect) &&
                             (marker->Tag || !CoreSettings::RePtArea));
  crowded_ = std::min(crowded_, 2);  // texts have their width a frame later
}

// A name or a bubble that would cover a pin, or the words of a point that matters more, stays away.
void PointManager::makeRoom() {
  crowded_ = 20;  // by then another button or bar may lie over the map
  std::erase_if(posStateItems_, [](auto& marker) { return !marker; });
  std::ranges::stable_sort(posStateItems_, {}, [](auto& marker) { return marker->Look().Rank(); });
  std::vector<Rect> buttons = MainGui::OverMap();
  for (Rect& button : buttons) button.Min -= mapContent->AnchoredPosition();
  if (auto flag = MapRound::Instance ? MapRound::Instance->Flag() : std::nullopt) buttons.push_back(*flag);
  Places places(GetRect(), buttons);
  for (auto& marker : posStateItems_) marker->Look().SayOnOverview(places.RoomFor(*marker, {0, 0}));

  std::vector<Ref<ItemPoi>> seen;
  std::ranges::copy_if(posStateItems_, std::back_inserter(seen),
                       [](auto& marker) { return marker->node().ActiveInTree(); });
  auto point = [this](auto& marker) { return marker->node().AnchoredPosition() * scale_; };
  for (auto& marker : seen) places.Take(Moved(kPin, point(marker)), *marker);
  for (auto& marker : seen) marker->Look().Say(places.RoomFor(*marker, point(marker)));
}

}  // namespace citywalk
