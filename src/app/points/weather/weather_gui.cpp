#include "app/points/weather/weather_gui.hpp"

#include <fmt/chrono.h>

#include "app/points/weather/weather_ctrl.hpp"
#include "app/points/weather/weather_service.hpp"
#include "app/town/area/lbs_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_header.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(WeatherItem);
HOST_COMPONENT(WeatherGui);

namespace {

constexpr size_t kRows = 5;  // for which there is room

int Today() {  // 1 is Monday, 7 Sunday
  auto now = std::chrono::system_clock::to_time_t(host().Clock.Today());
  int day = fmt::localtime(now).tm_wday;
  return day == 0 ? 7 : day;
}

// "2021-03-05" as "03.5"; empty when it is no date
std::string ShortDate(const std::string& date) {
  size_t month = date.find('-') + 1, day = date.find('-', month) + 1;
  if (month == 0 || day == 0) return "";
  std::string_view number = std::string_view(date).substr(day, 2);
  if (number.starts_with('0')) number.remove_prefix(1);
  return fmt::format(fmt::runtime(GeneralText::Weather_DateStr), date.substr(month, day - month - 1), number);
}

std::string Degrees(const std::string& number) {
  return fmt::format(fmt::runtime(GeneralText::Weather_TempFormat), number);
}

}  // namespace

void WeatherItem::SetCast(const Cast& cast, bool isToday) {
  int week = cast.Week();
  dayText->SetText(isToday ? "今天" : week ? GeneralText::Weather_WeakStr[week - 1] : "");
  dayText->color = isToday ? color : noColor;
  weatherText->SetText(cast.dayweather);
  lowTemText->SetText(Degrees(cast.nighttemp));
  highTemText->SetText(Degrees(cast.daytemp));
  if (auto date = ShortDate(cast.date); !date.empty()) dateText->SetText(date);
}

void WeatherGui::Init() {
  BaseGui::Init();
  Header->SetIsTransparentBackground(true);
  Header->SetHasLine(false);
}

Task<> WeatherGui::OnInitDataStart(Scope& opening) {
  RefreshView(co_await CoreMgr().GetController<WeatherCtrl>(CtrlName::WeatherCtrl)->RefreshData());
  co_await BaseGui::OnInitDataStart(opening);
}

void WeatherGui::RefreshView(const SharedWeather& report) {
  bool known = report && !report->lives.empty();
  now->SetActive(known);
  days->SetActive(known);
  empty->Show(false, !known);
  if (!known) return;
  showLive(report->lives.front());
  showDays(*report);
}

void WeatherGui::showLive(const Live& live) {
  city->SetText(live.city);
  weather->SetText(live.weather);
  windPower->SetText(fmt::format(fmt::runtime(GeneralText::Weather_WindPowerFormat), live.windpower));
  windDir->SetText(live.winddirection);
  tem->SetText(live.temperature);
  humidity->SetText(live.humidity);
  icon->overridePicture = textures(live.weather).NormalTex;
}

void WeatherGui::showDays(const WeatherDto& report) {
  auto own = std::ranges::find(report.forecasts, LBSService::Instance->CityCode(), &Forecast::adcode);
  days->SetActive(own != report.forecasts.end());
  if (!days->ActiveSelf()) return;
  auto casts = own->casts;
  casts.resize(std::min(casts.size(), kRows));
  weatherItemViews->Fill(casts, [this](const Cast& cast, Node& row) {
    auto& item = *row.Get<WeatherItem>();
    item.SetCast(cast, cast.Week() == Today());
    item.SetWeatherIcon(textures(cast.dayweather).SmallTex);
  });
}

const WeatherTexture& WeatherGui::textures(const std::string& weather) const {
  static const WeatherTexture none;
  auto found =
      std::ranges::find(weatherTexArr, WeatherService::GetWeatherType(weather), &WeatherTexture::WeatherType);
  return found == weatherTexArr.end() ? none : *found;
}

}  // namespace citywalk
