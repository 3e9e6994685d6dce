#include "app/places/search/search_ctrl.hpp"

#include "app/town/area/place_service.hpp"
#include "app/town/area/public_place_service.hpp"

namespace citywalk {
HOST_COMPONENT(SearchCtrl);

namespace {

// What visitors call them
const std::map<PlaceType, std::vector<std::string_view>> kKinds = {
    {PlaceType::Place, {"景点", "景区"}},
    {PlaceType::Cate, {"美食", "餐厅", "餐馆", "饭店", "饭馆", "吃饭", "吃的", "小吃"}},
    {PlaceType::Accommodation, {"住宿", "酒店", "宾馆", "旅馆", "旅店", "民宿", "客栈"}},
    {PlaceType::Toilet, {"厕所", "公厕", "洗手间", "卫生间", "WC", "wc"}},
    {PlaceType::Traffic, {"交通", "公交", "公交车", "公交站", "巴士", "车站", "地铁", "地铁站"}}};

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
    auto kind = kKinds.find(place.PlaceType);
    bool of_kind = kind != kKinds.end() && std::ranges::count(kind->second, key) > 0;
    constexpr int kAfterAll = -2;
    place.Sort = named || near ? named - near : kAfterAll;
    if (named || near || of_kind) CurSearchData.push_back(place);
  }
  std::ranges::stable_sort(CurSearchData, std::greater(), &SearchData::Sort);
  return CurSearchData;
}

}  // namespace citywalk
