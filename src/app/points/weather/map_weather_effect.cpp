#include "app/points/weather/map_weather_effect.hpp"

#include "app/points/weather/weather_service.hpp"
#include "framework/kernel/core.hpp"
#include "host/stage/node_copy.hpp"

namespace citywalk {
HOST_COMPONENT(MapWeatherEffect);

// A timer's action falls silent with its owner.
void MapWeatherEffect::Loaded() {
  BaseComponent::Loaded();
  Core::Instance->timerList.push_back({60, {this, [this] { isDay_ = IsDay(); }}, true});
}

void MapWeatherEffect::SetIsFull(bool isFull) {
  isFull_ = isFull;
  if (!isFull) return;
  auto seconds = static_cast<float>(host().Random.Whole(3, 4));
  Core::Instance->timerList.push_back({seconds, {this, &MapWeatherEffect::SetFullMapEffectEnable}});
}

RainWeatherType MapWeatherEffect::GetRainType(const Live& live) {
  constexpr std::string_view kLight[] = {"雨", "阵雨", "小雨", "中雨", "小雨-中雨", "毛毛雨/细雨"};
  if (std::ranges::find(kLight, live.weather) != std::end(kLight)) return RainWeatherType::Light;
  bool rain = WeatherService::GetWeatherType(live.weather) == WeatherType::Rain;
  return rain ? RainWeatherType::Heavy : RainWeatherType::Other;
}

Node& MapWeatherEffect::InstantiateObj(const Node& original) { return node().Add(Copy(original)); }

}  // namespace citywalk
