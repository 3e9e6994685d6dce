#include "app/points/weather/weather_ctrl.hpp"

#include "app/points/weather/weather_service.hpp"
#include "app/town/area/lbs_service.hpp"

namespace citywalk {
HOST_COMPONENT(WeatherCtrl);

Task<SharedWeather> WeatherCtrl::RefreshData() {
  return WeatherService::Instance->GetWeather(LBSService::Instance->CityCode());
}

}  // namespace citywalk
