#pragma once
#include "app/points/weather/weather_dto.hpp"
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

// The weather of the city that the visitor has chosen.
class WeatherCtrl : public ControllerBase {
 public:
  Task<SharedWeather> RefreshData();
};

}  // namespace citywalk
