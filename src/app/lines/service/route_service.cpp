#include "app/lines/service/route_service.hpp"

#include "framework/settings/setting_service.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
HOST_COMPONENT(RouteService);

namespace {

struct RouteResultDto {
  int id = -1;
};
BOOST_DESCRIBE_STRUCT(RouteResultDto, (), (id))

}  // namespace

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

}  // namespace citywalk
