#include "backend/topics/streets.hpp"

namespace citywalk::backend {
namespace {

// The file tells the days from today on; the forecast names them.
json::object Weather(Call& call) {
  json::object report = Find(call.Data("amap/weather"), "adcode", call["city_code"]);
  json::object live = report["live"].as_object(), forecast;
  for (auto* same : {"adcode", "city", "province"}) live[same] = forecast[same] = report[same];
  live["reporttime"] = forecast["reporttime"] = call.Date();
  json::array& casts = report["casts"].as_array();
  for (size_t day = 0; day < casts.size(); ++day) {
    json::object& cast = casts[day].as_object();
    std::string date = call.Date(int(day)).substr(0, 10);
    cast["date"] = date;
    std::chrono::year_month_day parts{std::chrono::year(std::stoi(date)),
                                      std::chrono::month(unsigned(std::stoi(date.substr(5)))),
                                      std::chrono::day(unsigned(std::stoi(date.substr(8))))};
    cast["week"] = std::to_string(std::chrono::weekday(std::chrono::sys_days(parts)).iso_encoding());
  }
  forecast["casts"] = std::move(casts);
  return {{"status", "1"},
          {"count", "1"},
          {"info", "OK"},
          {"infocode", "10000"},
          {"lives", {std::move(live)}},
          {"forecasts", {std::move(forecast)}}};
}

// The city around a place, or nothing far from all of them.
json::value CityAround(Call& call) {
  Place here = Place::Read(json::value(call["location"]));
  for (auto& city : call.Data("china-area/get-city-list").as_array())
    if (Metres(here, Place::Read(city.at("center"))) < city.at("radius").to_number<double>()) return city;
  return nullptr;
}

const Requests weather{
    {"/amap/get-weather", Weather},
    {"/china-area/get-city", OneOf("china-area/get-city-list", "name")},
    {"/china-area/get-regeo", CityAround},
};

}  // namespace
}  // namespace citywalk::backend
