#include "app/places/search/search_ctrl.hpp"

#include "app/town/area/place_service.hpp"
#include "app/town/area/public_place_service.hpp"

namespace citywalk {
HOST_COMPONENT(SearchCtrl);

namespace {

constexpr std::pair<std::string_view, PlaceType> kKinds[] = {
    {"景点", PlaceType::Place},    {"美食", PlaceType::Cate},   {"住宿", PlaceType::Accommodation},
    {"厕所", PlaceType::Toilet},   {"公厕", PlaceType::Toilet}, {"洗手间", PlaceType::Toilet},
    {"卫生间", PlaceType::Toilet}, {"交通", PlaceType::Traffic}};

}  // namespace

Task<> SearchCtrl::GetSearchData() {
  std::vector<SearchData> all;
  auto add = [&](PlaceType kind, auto& place) {
    if (place->name.empty() || place->address.empty()) return;
    all.push_back({.PlaceType = kind,
                   .PlaceId = place->id,
                   .Name = place->name,
                   .RecommendTime = place->open_time,
                   .Adress = place->address});
  };
  PlaceService::Instance->GetPlaceExploreInfos();  // for whoever picks a sight
  auto sights = co_await PlaceService::Instance->GetAllPlaces(false);
  auto points = co_await PublicPlaceService::Instance->GetPublicPlaces();
  Known = sights && points;
  if (sights)
    for (auto& sight : *sights) add(PlaceType::Place, sight);
  if (points)
    for (auto& point : *points)
      if (auto kind = PlaceService::PublicPlaceTypeToPlaceType.find(point->type);
          kind != PlaceService::PublicPlaceTypeToPlaceType.end() && kind->second != PlaceType::Service)
        add(kind->second, point);
  allSearchData = std::move(all);
}

const std::vector<SearchData>& SearchCtrl::SearchPlace(const std::string& key) {
  CurSearchData.clear();
  for (SearchData& place : allSearchData) {
    bool named = place.Name.find(key) != std::string::npos,
         near = place.Adress.find(key) != std::string::npos;
    bool of_kind = std::ranges::count(kKinds, std::pair(std::string_view(key), place.PlaceType)) > 0;
    constexpr int kAfterAll = -2;
    place.Sort = named || near ? named - near : kAfterAll;
    if (named || near || of_kind) CurSearchData.push_back(place);
  }
  std::ranges::stable_sort(CurSearchData, std::greater(), &SearchData::Sort);
  return CurSearchData;
}

}  // namespace citywalk
