#pragma once
#include <boost/describe.hpp>
#include <memory>
#include <string>
#include <vector>

namespace citywalk {

// The weather of one city, as the server relays it: all numbers are texts.
struct Live {
  std::string province, city, adcode, weather, temperature, winddirection, windpower, humidity, reporttime;
};
struct Cast {
  std::string date;  // "2021-03-05"
  std::string week;  // 1 is Monday, 7 Sunday
  std::string dayweather, nightweather, daytemp, nighttemp, daywind, nightwind, daypower, nightpower;

  int Week() const;  // 0 when the text is none of these
};
struct Forecast {
  std::string city, adcode, province, reporttime;
  std::vector<Cast> casts;  // from today on
};
struct WeatherDto {
  std::string status, count, info, infocode;
  std::vector<Forecast> forecasts;
  std::vector<Live> lives;
};
BOOST_DESCRIBE_STRUCT(Live, (),
                      (province, city, adcode, weather, temperature, winddirection, windpower, humidity,
                       reporttime))
BOOST_DESCRIBE_STRUCT(Cast, (),
                      (date, week, dayweather, nightweather, daytemp, nighttemp, daywind, nightwind, daypower,
                       nightpower))
BOOST_DESCRIBE_STRUCT(Forecast, (), (city, adcode, province, reporttime, casts))
BOOST_DESCRIBE_STRUCT(WeatherDto, (), (status, count, info, infocode, forecasts, lives))

using SharedWeather = std::shared_ptr<WeatherDto>;

// The numbers are places in layouts' lists of icons.
enum class WeatherType { Fine, Cloudy, Fog, Rain, Snow, Wind, Overcast, Unknown };
BOOST_DESCRIBE_ENUM(WeatherType, Fine, Cloudy, Fog, Rain, Snow, Wind, Overcast, Unknown)

}  // namespace citywalk
