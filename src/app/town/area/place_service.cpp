#include "app/town/area/place_service.hpp"

#include <algorithm>

#include "net/rest_result.hpp"
#include "records/lookup.hpp"

namespace citywalk {
HOST_COMPONENT(PlaceService);

namespace {

using Kind = PublicPlaceType;

// The first of several
PlaceService::Link Find(const SharedList<PlaceExploreDto>& links, int PlaceExploreDto::*key, int id) {
  if (links)
    for (auto& link : *links)
      if (*link.*key == id) return link;
  return nullptr;
}

}  // namespace

const std::map<PlaceType, std::vector<PlaceService::RuleData>> PlaceService::PublicPlaceRelationship = {
    {PlaceType::Accommodation, {{Kind::Accommodation, "住宿"}}},
    {PlaceType::Toilet, {{Kind::Toilet, "公厕"}}},
    {PlaceType::Hot, {{Kind::Hot, "热门"}}},
    {PlaceType::Cate, {{Kind::Cate, "美食"}}},
    {PlaceType::Traffic,
     {{Kind::Steamer, "码头"}, {Kind::Gateway, "出入口"}, {Kind::Bus, "巴士"}, {Kind::Subway, "地铁"}}},
    {PlaceType::Service, {{Kind::Service, "站点服务"}}},
};

const std::map<PublicPlaceType, PlaceType> PlaceService::PublicPlaceTypeToPlaceType = [] {
  std::map<PublicPlaceType, PlaceType> kinds;
  for (auto& [place, rules] : PublicPlaceRelationship)
    for (auto& rule : rules) kinds[rule.index] = place;
  return kinds;
}();

const std::map<PlaceType, const char*> PlaceService::PlaceTypeNameMap = {
    {PlaceType::Cate, "美食"}, {PlaceType::Accommodation, "住宿"}, {PlaceType::Hot, "特色"}};

const std::map<PublicPlaceType, const char*> PlaceService::PublicPlaceStateMap = {
    {Kind::Toilet, "ToiletState"},   {Kind::Steamer, "SteamerState"},
    {Kind::Hot, "HotState"},         {Kind::Cate, "CateState"},
    {Kind::Service, "ServiceState"}, {Kind::Accommodation, "AccommodationState"},
    {Kind::Gateway, "GatewayState"}, {Kind::Bus, "BusState"},
    {Kind::Subway, "SubwayState"},
};

bool PlaceService::Stays(PublicPlaceType type) {
  return type != Kind::Hot && type != Kind::Cate && type != Kind::Accommodation;
}

bool PlaceService::SinglePublicPlaceType(PublicPlaceType type) {
  auto kind = PublicPlaceTypeToPlaceType.find(type);
  return kind != PublicPlaceTypeToPlaceType.end() && kind->second != PlaceType::Toilet &&
         kind->second != PlaceType::Traffic;
}

Task<SharedList<PlaceDto>> PlaceService::GetAllPlaces(bool isNew) { return places_.Get(kPlaces, isNew); }

Task<SharedList<PlaceTogetherDto>> PlaceService::GetPlaceTogethers(bool isNew) {
  return togethers_.Get(kTogethers, isNew);
}

Task<SharedPlace> PlaceService::GetPlacesByPlaceId(int id, bool isNew) {
  co_return WithId(co_await GetAllPlaces(isNew), id);
}

Task<SharedPlace> PlaceService::GetPlaceByExploreId(int exploreId) {
  Link link = co_await GetPlaceExploreByExploreId(exploreId);
  if (!link) co_return nullptr;
  co_return co_await GetPlacesByPlaceId(link->place_id, true);
}

Task<SharedPlace> PlaceService::GetPlaceProject(int placeId) {
  return RestService::Instance->Value<SharedPlace>(
      "/place/get-place-info",
      {.Parameters = {{"place_id", std::to_string(placeId)}}, .Kept = true, .New = false});
}

Task<bool> PlaceService::IsComplete(int placeId) {
  auto answer = co_await RestService::Instance->Value<BoolDto>(
      "/place/get-complete", {.Parameters = {{"place_id", std::to_string(placeId)}}});
  co_return answer.result;
}

Task<SharedList<PlaceExploreDto>> PlaceService::GetPlaceExploreInfos() {
  return links_.Get("/place/get-place-explore-info");
}

Task<PlaceService::Link> PlaceService::GetPlaceExploreByPlaceId(int placeId) {
  co_return Find(co_await GetPlaceExploreInfos(), &PlaceExploreDto::place_id, placeId);
}

Task<PlaceService::Link> PlaceService::GetPlaceExploreByExploreId(int exploreId) {
  co_return Find(co_await GetPlaceExploreInfos(), &PlaceExploreDto::explore_id, exploreId);
}

}  // namespace citywalk
