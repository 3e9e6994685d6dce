#include <benchmark/benchmark.h>

#include "app/map/screen/map_ctrl.hpp"
#include "app/town/records/click_poi_dto.hpp"
#include "entered_app.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/settings/setting_service.hpp"
#include "host/text/label.hpp"

namespace citywalk {
namespace {

struct Step {
  const char* Tapped;  // a text or a node
  const char* Seen;    // the text that the visitor waits for; else the map with its points
};

// What a visitor does, and how many requests may follow one another until it is there. On a phone's network
// each of them takes 80 to 600 ms.
struct Way {
  const char* Name;
  int Most;
  void (*Prepare)(StartedApp& app);  // at full speed
  std::vector<Step> Steps;
};

// Whatever the time of day, which lets a control take one tap a second.
void Touch(const char* what) {
  Label* text = sight::FindText(what);
  Node* node = text ? &text->node() : sight::Find(what);
  auto* taken = node ? node->GetInParents<EventTriggerListener>() : nullptr;
  if (!taken) return;
  Ref<EventTriggerListener> button = taken;
  button->OnClick(&taken->node());
  if (button) button->OnClickCallback(&button->node());
}

void SeeLogin(StartedApp& app) {
  app.Run(5);
  LoginCtrl::Instance().SetIsAgree(true);
}
void SeeMap(StartedApp& app) {
  SeeLogin(app);
  Touch("Login");
  app.Run(12);
  for (auto guide : {GuideType::Mine, GuideType::Novice, GuideType::PlayPackage, GuideType::Map})
    SettingService::Instance->SetGuideComplete(guide);
  for (auto* page : {"ActivityShowGui", "GuideGui"}) GuiManager::Instance->Close(page);
  TipManager::Instance->CloseNewPop();
  app.Run(2);
}
void SeePlace(StartedApp& app) {
  SeeMap(app);
  ClickPoi(PointType::Place, 1);
  app.Run(3);
}

const Way kWays[] = {
    {"login to map", 4, SeeLogin, {{"Login", nullptr}}},
    {"second start to map", 4, SeeMap, {{nullptr, nullptr}}},
    {"tours' tab to its rows", 1, SeeMap, {{"Btns/Tour", "水巷慢行·摇橹汤圆"}}},
    {"a place's page, with its numbers", 2, SeePlace, {{"PoiPlaceView/More", "326"}}},
    {"lines, one opened, its route",
     5,
     SeeMap,
     {{"ScenicSpotListsBtn", "水巷慢行"},
      {"Buttons/Open[1]", "我知道了"},
      {"我知道了", "南门牌坊"},
      {"南门牌坊", "GetBtn"},
      {"GetBtn", "看日落"}}},
};

bool There(const char* text) {
  return text ? sight::FindText(text) || sight::Find(text)
              : MapCtrl::Instance && MapCtrl::Instance->LoadMap();
}

// The app's seconds until it is there when each reply takes so long.
double Seconds(const Way& way, double reply) {
  StartedApp app;
  way.Prepare(app);
  app.Server->Faults.Order(fmt::format("* slow {}", reply));
  double took = 0;
  for (const Step& step : way.Steps) {
    app.Run(1);
    double begun = app.Stage.Clock.Now();
    step.Tapped ? Touch(step.Tapped) : app.StartAgain();
    while (!There(step.Seen) && app.Stage.Clock.Now() < begun + 60) app.Run(0.01);
    took += app.Stage.Clock.Now() - begun;
  }
  return took;
}

void RequestsInARow(benchmark::State& state) {
  const Way& way = kWays[state.range(0)];
  state.SetLabel(way.Name);
  double requests = 0;
  for (auto _ : state) requests = Seconds(way, 2) - Seconds(way, 1);
  state.counters["in_a_row"] = requests;
  state.counters["most"] = way.Most;
  if (requests < 0.5) state.SkipWithError("the way is blocked");
  if (std::lround(requests) > way.Most) state.SkipWithError("more than before");
}
BENCHMARK(RequestsInARow)->DenseRange(0, std::size(kWays) - 1)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace citywalk
