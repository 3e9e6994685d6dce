#pragma once
#include "app/points/weather/weather_dto.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

// One day of the forecast.
class WeatherItem : public Component {
 public:
  void SetCast(const Cast& cast, bool isToday);
  void SetWeatherIcon(const SharedPicture& sprite) { weatherIcon->overridePicture = sprite; }

 private:
  Color color, noColor;  // of the day's name: today's, another's
  Ref<Label> dayText, dateText, lowTemText, weatherText, highTemText;
  Ref<Image> weatherIcon;
  FIELDS(WeatherItem, Component, color, noColor, dayText, dateText, lowTemText, weatherText, highTemText,
         weatherIcon)
};

struct WeatherTexture {
  citywalk::WeatherType WeatherType = citywalk::WeatherType::Unknown;
  SharedPicture NormalTex, SmallTex;
};
BOOST_DESCRIBE_STRUCT(WeatherTexture, (), (WeatherType, NormalTex, SmallTex))

// The city's weather now and on the next days.
class WeatherGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void RefreshView(const SharedWeather& report);

 private:
  void showLive(const Live& live);
  void showDays(const WeatherDto& report);
  const WeatherTexture& textures(const std::string& weather) const;

  std::vector<WeatherTexture> weatherTexArr;  // one for each kind
  Ref<Image> icon;
  Ref<Label> city, tem, weather, windPower, windDir, humidity;
  Ref<Node> now, days;
  Ref<ListNote> empty;
  Ref<ItemList> weatherItemViews;
  FIELDS(WeatherGui, BaseGui, weatherTexArr, icon, city, tem, weather, windPower, windDir, humidity, now,
         days, empty, weatherItemViews)
};

}  // namespace citywalk
