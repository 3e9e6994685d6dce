#include "app/points/weather/weather_service.hpp"

#include "host/host.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
HOST_COMPONENT(WeatherService);

namespace {

struct Kind {
  WeatherType Type;
  std::vector<const char*> Texts;
};

std::unordered_map<std::string, WeatherType> MakeTable() {
  const Kind kinds[] = {
      {WeatherType::Fine, {"晴"}},
      {WeatherType::Cloudy, {"少云", "多云", "晴间多云"}},
      {WeatherType::Overcast, {"阴"}},
      {WeatherType::Fog,
       {"霾", "雾", "浓雾", "轻雾", "大雾", "中度霾", "强浓雾", "重度霾", "严重霾", "特强浓雾"}},
      {WeatherType::Snow,
       {"雪", "阵雪", "小雪", "中雪", "大雪", "暴雪", "雨夹雪", "雨雪天气", "阵雨夹雪", "小雪-中雪",
        "中雪-大雪", "大雪-暴雪"}},
      {WeatherType::Wind,
       {"有风", "平静", "微风", "和风", "清风", "疾风", "大风", "烈风", "风暴", "飓风", "浮尘", "扬沙",
        "沙尘暴", "龙卷风", "狂爆风", "强沙尘暴", "热带风暴", "强风/劲风"}},
      {WeatherType::Rain,
       {"雨", "阵雨", "小雨", "中雨", "大雨", "暴雨", "大暴雨", "强阵雨", "雷阵雨", "强雷阵雨", "极端降雨",
        "特大暴雨", "小雨-中雨", "中雨-大雨", "大雨-暴雨", "暴雨-大暴雨", "毛毛雨/细雨", "大暴雨-特大暴雨",
        "雷阵雨并伴有冰雹"}}};
  std::unordered_map<std::string, WeatherType> table;
  for (auto& kind : kinds)
    for (auto* text : kind.Texts) table[text] = kind.Type;
  return table;
}

}  // namespace

int Cast::Week() const {
  auto day = ParseWhole(week).value_or(0);
  return day >= 1 && day <= 7 ? static_cast<int>(day) : 0;
}

Task<SharedWeather> WeatherService::GetWeather(std::string code) {
  constexpr std::chrono::minutes kFresh{30};
  auto now = host().Clock.Today();
  if (weather_ && code == cacheCode_ && std::chrono::abs(now - asked_) < kFresh) co_return weather_;
  RestOptions options{.Parameters = {{"city_code", code}}};
  auto weather = co_await RestService::Instance->Value<SharedWeather>("/amap/get-weather", options);
  if (!weather) co_return nullptr;
  cacheCode_ = code;
  asked_ = now;
  co_return weather_ = weather;
}

WeatherType WeatherService::GetWeatherType(const std::string& text) {
  static const auto table = MakeTable();
  auto known = table.find(text);
  return known == table.end() ? WeatherType::Unknown : known->second;
}

}  // namespace citywalk
