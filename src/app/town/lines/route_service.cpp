#include "app/town/lines/route_service.hpp"

#include "app/town/lines/line_service.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(RouteService);

void RouteService::Setup() { Service<SettingService>().SetMainRouteId(1); }

Task<int> RouteService::GetMainpageRouteId() {
  auto route =
      co_await RestService::Instance->Value<RouteResultDto>("/route/get-default-route", {.Cache = true});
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
  auto routes = co_await routes_.Get("/route/get-all-routes");
  int main = co_await id;
  if (!routes) co_return nullptr;
  auto route = std::ranges::find_if(*routes, [main](auto& each) { return each->id == main; });
  co_return route == routes->end() ? nullptr : *route;
}

Task<SharedList<ExploreDto>> RouteService::GetAllExplore() {
  return AskList<ExploreDto>("/explore/get-exploress", {.New = false});
}

Task<SharedExplore> RouteService::GetExploreById(int exploreId) {
  auto& known = LineService::Instance->dictAr;
  if (auto point = known.find(exploreId); point != known.end()) co_return point->second;
  co_return co_await RestService::Instance->Value<SharedExplore>(
      fmt::format("/explore/get-explore-info?explore_id={}", exploreId), {.New = true});
}

Task<int> RouteService::GetExperiencePlaceId() {
  auto place = co_await RestService::Instance->Value<std::optional<IntDto>>(
      "/scenic-area/get-scenic-explores", {.New = true});
  co_return place ? place->result : 1;
}

Task<SharedList<RouteExploreTogetherDto>> RouteService::GetRouteExploreTogether() {
  return togethers_.Get("/route/get-route-explore-together");
}

Task<std::optional<std::vector<HelpInfoDto>>> RouteService::GetHelpInfo(int type) {
  return RestService::Instance->Value<std::optional<std::vector<HelpInfoDto>>>(
      "/help/questions", {.Parameters = {{"type", std::to_string(type)}}});
}

void RouteService::ClearCache() {
  routes_.Forget();
  togethers_.Forget();
}

}  // namespace citywalk
