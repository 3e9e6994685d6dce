#pragma once
#include "app/points/weather/weather_dto.hpp"
#include "framework/kernel/service_manager.hpp"
#include "host/base/clock.hpp"

namespace citywalk {

// Knows the weather of the city that was asked for last, for half an hour.
class WeatherService : public ServiceBase {
 public:
  inline static Ref<WeatherService> Instance;

  Task<SharedWeather> GetWeather(std::string code);  // none when the server doesn't tell
  static WeatherType GetWeatherType(const std::string& text);

 private:
  SharedWeather weather_;
  std::string cacheCode_;
  Clock::Date asked_;
};

}  // namespace citywalk
