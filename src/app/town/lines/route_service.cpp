#include "app/town/lines/route_service.hpp"

#include "app/town/lines/line_service.hpp"
#include "framework/settings/setting_service.hpp"
#include "records/lookup.hpp"

namespace citywalk {
HOST_COMPONENT(RouteService);

namespace {

Task<SharedExplore> AskExplore(int id, bool cache) {
  return RestService::Instance->Value<SharedExplore>(
      fmt::format("/explore/get-explore-info?explore_id={}", id), {.Cache = cache});
}

Task<std::optional<PlayIntroductionChartDto>> AskPictures(std::string path) {
  return RestService::Instance->Value<std::optional<PlayIntroductionChartDto>>(std::move(path),
                                                                               {.Kept = true, .New = false});
}

}  // namespace

void RouteService::Setup() { Service<SettingService>().SetMainRouteId(1); }

Task<int> RouteService::GetMainpageRouteId() {
  auto route = co_await RestService::Instance->Value<RouteResultDto>(kDefault, {.Cache = true});
  auto& settings = *SettingService::Instance;
  if (route.id != -1)
    settings.SetMainRouteId(route.id);
  else if (settings.MainRouteId() == 0)
    settings.SetMainRouteId(1);
  co_return settings.MainRouteId();
}

// Both answers are asked for side by side: the first map waits for them.
Task<std::shared_ptr<RouteResultDto>> RouteService::GetMainRoute() {
  auto id = GetMainpageRouteId();
  auto routes = co_await routes_.Get(kRoutes);
  co_return WithId(routes, co_await id);
}

Task<std::shared_ptr<RouteResultDto>> RouteService::GetRouteById(int routeId) {
  co_return WithId(co_await routes_.Get(kRoutes), routeId);
}

Task<int> RouteService::GetRouteIdByExploreId(int exploreId) {
  co_return (co_await RestService::Instance->Value<IntDto>(
                 fmt::format("/route/get-route-id-by-explore?explore_id={}", exploreId),
                 {.Cache = true, .New = false}))
      .result;
}

Task<SharedList<RouteExploresSimpleDto>> RouteService::GetAllRouteExploreStates() {
  return AskList<RouteExploresSimpleDto>("/route/get-all-route-explore-state");
}

Task<SharedList<MoveRouteDto>> RouteService::GetMoveRoute() {
  return AskList<MoveRouteDto>("/route/move-routes", {.Kept = true, .New = false});
}

Task<SharedList<MoveRoutePlacesDto>> RouteService::GetAllMoveRoutePlaces() {
  return AskList<MoveRoutePlacesDto>("/route/move-route-places?move_route_id=1",
                                     {.Kept = true, .New = false});
}

Task<SharedList<ExploreDto>> RouteService::GetAllExplore() {
  return AskList<ExploreDto>("/explore/get-exploress", {.New = false});
}

Task<SharedExplore> RouteService::GetExploreById(int exploreId) {
  if (auto point = GetExploreByIdMeal(exploreId)) co_return point;
  co_return co_await AskExplore(exploreId, false);
}

Task<SharedExplore> RouteService::GetLocalExploreById(int exploreId) { return AskExplore(exploreId, true); }

Task<std::string> RouteService::GetExploreName(int exploreId) {
  auto point = co_await GetLocalExploreById(exploreId);
  co_return point ? point->name : "";
}

SharedExplore RouteService::GetExploreByIdMeal(int exploreId) const {
  return Lookup(LineService::Instance->dictAr, exploreId);
}

Task<int> RouteService::GetExperiencePlaceId() {
  co_return (co_await RestService::Instance->Count("/scenic-area/get-scenic-explores")).value_or(1);
}

Task<SharedList<RouteExploreTogetherDto>> RouteService::GetRouteExploreTogether() {
  return togethers_.Get(kTogethers);
}

Task<std::optional<std::vector<HelpInfoDto>>> RouteService::GetHelpInfo(int type) {
  return RestService::Instance->Value<std::optional<std::vector<HelpInfoDto>>>(
      "/help/questions", {.Parameters = {{"type", std::to_string(type)}}, .Kept = true});
}

Task<std::optional<PlayIntroductionChartDto>> RouteService::GetPlayIntroductionChart(int routeId) {
  return AskPictures(fmt::format("/route/get-play-intro-images?route_id={}", routeId));
}
Task<std::optional<PlayIntroductionChartDto>> RouteService::GetHelpAtlas() {
  return AskPictures("/scenic-area/get-help-atlas");
}

}  // namespace citywalk
