#include <benchmark/benchmark.h>

#include "app/map/screen/map_ctrl.hpp"
#include "entered_app.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
namespace {

// What a visitor does, and how many requests may follow one another until it is there. On a phone's network
// each of them takes 80 to 600 ms.
struct Way {
  const char* Name;
  int Wanted;
  void (*Prepare)(StartedApp& app);  // at full speed
  void (*Begin)(StartedApp& app);
  bool (*There)(StartedApp& app);
};

void LogIn(StartedApp& app) { app.Tap("Login"); }
void SeeMap(StartedApp& app) {
  app.Run(5);
  LoginCtrl::Instance().SetIsAgree(true);
  LogIn(app);
  app.Run(12);
  for (auto guide : {GuideType::Mine, GuideType::Novice, GuideType::PlayPackage})
    SettingService::Instance->SetGuideComplete(guide);
  TipManager::Instance->CloseNewPop();
  GuiManager::Instance->Close("ActivityShowGui");
  app.Run(1);
}
bool MapHasPoints(StartedApp&) { return MapCtrl::Instance && MapCtrl::Instance->LoadMap(); }

const Way kWays[] = {
    {"login to map", 5,
     [](StartedApp& app) {
       app.Run(5);
       LoginCtrl::Instance().SetIsAgree(true);
     },
     LogIn, MapHasPoints},
    {"second start to map", 5, SeeMap, [](StartedApp& app) { app.StartAgain(); }, MapHasPoints},
};

// The app's seconds until it is there when each reply takes so long.
double Seconds(const Way& way, double reply) {
  StartedApp app;
  way.Prepare(app);
  app.Server->Faults.Order(fmt::format("* slow {}", reply));
  double begun = app.Stage.Clock.Now();
  way.Begin(app);
  while (!way.There(app) && app.Stage.Clock.Now() < begun + 100) app.Run(0.01);
  return app.Stage.Clock.Now() - begun;
}

void RequestsInARow(benchmark::State& state) {
  const Way& way = kWays[state.range(0)];
  state.SetLabel(way.Name);
  double requests = 0;
  for (auto _ : state) requests = Seconds(way, 2) - Seconds(way, 1);
  state.counters["in_a_row"] = requests;
  state.counters["wanted"] = way.Wanted;
  if (std::lround(requests) > way.Wanted) state.SkipWithError("more than wanted");
}
BENCHMARK(RequestsInARow)->DenseRange(0, std::size(kWays) - 1)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace citywalk
