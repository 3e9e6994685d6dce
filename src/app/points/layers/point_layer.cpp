#include "app/points/layers/point_layer.hpp"

#include <algorithm>

#include "framework/developer/debugger.hpp"

namespace citywalk {
namespace {

constexpr PointType kKinds[] = {PointType::Explore, PointType::Place, PointType::PublicPlace, PointType::Site,
                                PointType::Expert};

bool Known(PointType kind) {
  if (std::ranges::count(kKinds, kind)) return true;
  Debugger::LogError("该数据没有指定点位类型，请检查配置是否正确!");
  return false;
}

PointType KindOf(PlaceType placeType) {
  switch (placeType) {
    case PlaceType::Explore:
      return PointType::Explore;
    case PlaceType::Place:
      return PointType::Place;
    case PlaceType::Site:
      return PointType::Site;
    case PlaceType::Expert:
      return PointType::Expert;
    default:
      return PointType::PublicPlace;
  }
}

}  // namespace

void PointLayer::AddPointItems(PointType kind, const PointItems& items) {
  if (!Known(kind)) return;
  auto& list = items_[kind];
  for (auto& item : items) {
    item->layer = layer;
    item->placeType = item->KindOfPlace();
    item->pointType = kind;
    item->SetGetResInfo();
    list.push_back(item);
  }
}

void PointLayer::RemoveAllPointItems(PointType kind) {
  if (!Known(kind)) return;
  items_[kind].clear();
  if (kind != PointType::Place) return;
  for (auto& item : items_[PointType::Explore]) {
    auto& explore = static_cast<DataExplore&>(*item);
    explore.otherPlaceType = PlaceType::Explore;
    explore.dataDto = nullptr;
  }
}

void PointLayer::ResetOutBaseByAdd() {
  mergePoint();
  for (auto& [kind, list] : items_)
    std::erase_if(list, [](auto& item) { return item->GetResInfoType() == 2; });
}

PointItems PointLayer::GetPointItems() {
  mergePoint();
  PointItems all;
  for (PointType kind : kKinds)
    for (auto& item : items_[kind])
      if (item->GetResInfoType() != 1) all.push_back(item);
  dicSites.clear();
  for (int index = 0; auto& item : items_[PointType::Site]) {
    auto site = std::static_pointer_cast<DataSite>(item);
    site->pointIndex = index++;
    dicSites[site->lineSite->tourism_site_id] = site;
  }
  return all;
}

void PointLayer::mergePoint() {
  auto& places = items_[PointType::Place];
  std::multimap<std::string_view, DataExplore*> spots;
  for (auto& item : items_[PointType::Explore]) {
    auto& explore = static_cast<DataExplore&>(*item);
    if (!explore.exploreTogetherDto && !explore.exploreDto.empty())
      spots.emplace(explore.exploreDto.front()->pos_in_unity_map, &explore);
  }
  std::erase_if(places, [&](auto& item) {
    auto& place = static_cast<DataPlace&>(*item);
    if (place.placeTogetherDto || place.placeDto.empty()) return false;
    auto [first, last] = spots.equal_range(place.placeDto.front()->pos_in_unity_map);
    for (auto spot = first; spot != last; ++spot) {
      spot->second->otherPlaceType = PlaceType::Place;
      spot->second->dataDto = place.placeDto.front();
    }
    return first != last;
  });
}

SharedPoint PointLayer::GetPointItemById(PlaceType placeType, int itemId) const {
  PointType kind = KindOf(placeType);
  auto find = [&](PointType among, auto fits) -> SharedPoint {
    auto list = items_.find(among);
    if (list == items_.end()) return nullptr;
    auto found = std::ranges::find_if(list->second, fits);
    return found == list->second.end() ? nullptr : *found;
  };
  if (auto found = find(kind, [&](auto& item) { return item->Is(itemId); })) return found;
  if (kind != PointType::Place) return nullptr;
  return find(PointType::Explore, [&](auto& item) {
    auto& merged = static_cast<DataExplore&>(*item).dataDto;
    return merged && merged->id == itemId;
  });
}

}  // namespace citywalk
