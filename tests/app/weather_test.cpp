#include "../framework/kernel_fixture.hpp"
#include "app/points/weather/map_weather_effect.hpp"
#include "app/points/weather/weather_service.hpp"

namespace citywalk {
namespace {

using WeatherTest = KernelTest;

TEST_F(WeatherTest, EachTextHasItsKind) {
  struct Case {
    const char* Text;
    WeatherType Type;
    RainWeatherType Rain;
  };
  for (auto& [text, type, rain] :
       std::initializer_list<Case>{{"晴", WeatherType::Fine, RainWeatherType::Other},
                                   {"阴", WeatherType::Overcast, RainWeatherType::Other},
                                   {"雨夹雪", WeatherType::Snow, RainWeatherType::Other},
                                   {"沙尘暴", WeatherType::Wind, RainWeatherType::Other},
                                   {"霾", WeatherType::Fog, RainWeatherType::Other},
                                   {"小雨-中雨", WeatherType::Rain, RainWeatherType::Light},
                                   {"雷阵雨", WeatherType::Rain, RainWeatherType::Heavy},
                                   {"冻雨", WeatherType::Unknown, RainWeatherType::Other},
                                   {"", WeatherType::Unknown, RainWeatherType::Other}}) {
    EXPECT_EQ(WeatherService::GetWeatherType(text), type) << text;
    EXPECT_EQ(MapWeatherEffect::GetRainType({.weather = text}), rain) << text;
  }
}

TEST_F(WeatherTest, AReportIsKeptForItsOwnCityOnly) {
  StartKernel<RestService, WeatherService>();
  auto city = [this](const char* code) {
    auto report = Wait(WeatherService::Instance->GetWeather(code));
    return report ? report->lives.at(0).city : "";
  };
  EXPECT_EQ(city("310100"), "枕溪市");
  int sent = Stage.Http.Sent();
  EXPECT_EQ(city("310100"), "枕溪市");
  EXPECT_EQ(Stage.Http.Sent(), sent);
  Stage.Clock.SetDate(Stage.Clock.Today() + std::chrono::hours(1));
  EXPECT_EQ(city("310100"), "枕溪市");
  EXPECT_GT(Stage.Http.Sent(), sent) << "the weather has changed meanwhile";
  Server->Faults.Order("* refuse");
  EXPECT_EQ(city("990200"), "");
  EXPECT_EQ(city("310100"), "枕溪市");
}

TEST_F(WeatherTest, TheEffectsTimersEndWithIt) {
  Core& core = StartKernel<>();
  auto& effect = Stage.Root.Add("effect").Add<MapWeatherEffect>();
  Frames();
  effect.SetIsFull(false);
  EXPECT_EQ(core.timerList.size(), 1u);
  effect.SetIsFull(true);
  effect.SetIsFull(true);
  EXPECT_EQ(core.timerList.size(), 3u);
  RunFor(5);
  EXPECT_EQ(core.timerList.size(), 1u);
  effect.node().DestroyNow();
  Frames();
  EXPECT_TRUE(core.timerList.empty());
}

}  // namespace
}  // namespace citywalk
