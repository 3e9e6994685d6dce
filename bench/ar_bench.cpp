#include <benchmark/benchmark.h>

#include "app/ar/camera/identify_figure_helper.hpp"
#include "app/ar/explore/update_explore_event.hpp"
#include "app/places/search/search_ctrl.hpp"
#include "entered_app.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "host/controls/input_field.hpp"
#include "host/device/device.hpp"

namespace citywalk {
namespace {

// Figure, barrier and ball while the phone turns: 99 of 100 frames within 8 ms. While the camera's picture is
// compared as well, at most 1.1 times that; both in turns.
void TurnTowardsAFigure(benchmark::State& state) {
  EnteredApp app;
  auto point = std::make_shared<ExploreDto>();
  point->type = ExploreType::Personal;
  point->recog_type = 1;
  point->figure = std::make_shared<FigureResultDto>();
  point->figure->model_name = "liu";
  app.Stage.Device.Permissions.Ask(Permission::Camera);  // else the app would explain it first
  app.Run(0.5);
  ExploreEvenSelect::SelectExplore(point);
  app.Run(8);
  if (!sight::Find("SphereUI")) return state.SkipWithError("no figure is there");
  auto compared = CameraSelf::Instance->Compare();
  while (compared.Running()) app.Run(0.1);
  std::vector<double> frames, with_matcher;
  float way = 0.4f;
  for (int frame = 0; auto _ : state) {
    if (++frame % 60 == 0) way = -way;
    app.Stage.Device.Attitude.Turn({way, way / 4});
    auto start = std::chrono::steady_clock::now();
    if (frame % 2) benchmark::DoNotOptimize(IdentifyFigureHelper::Distance(*CameraSelf::Instance, 0));
    std::chrono::duration<double, std::milli> matcher = std::chrono::steady_clock::now() - start;
    double drawn = app.Frame();
    state.SetIterationTime(drawn / 1000);
    frame % 2 ? with_matcher.push_back(drawn + matcher.count()) : frames.push_back(drawn);
  }
  state.counters["p50_ms"] = Share(frames, 0.5);
  state.counters["p99_ms"] = Share(frames, 0.99);
  state.counters["matcher_ratio"] = Share(with_matcher, 0.5) / Share(frames, 0.5);
}
BENCHMARK(TurnTowardsAFigure)->UseManualTime()->Iterations(1200)->Unit(benchmark::kMillisecond);

// Each letter searches among 2,000 places; the answer stands one frame of 16.7 ms later.
void TypeIntoTheSearch(benchmark::State& state) {
  EnteredApp app;
  GuiManager::Instance->Open("SearchGui");
  app.Run(2);
  Node* field = sight::Find("SearchField");
  if (!field) return state.SkipWithError("the search isn't open");
  auto& places = Core::Instance->GetController<SearchCtrl>(CtrlName::SearchCtrl)->allSearchData;
  places.clear();
  for (int i = 0; i < 2000; ++i)
    places.push_back({.PlaceType = PlaceType::Place,
                      .PlaceId = i,
                      .Name = fmt::format("{}号桥边的茶楼", i),
                      .Adress = fmt::format("灯笼街 {} 号", i)});
  auto& input = *field->GetBelow<InputField>().at(0);
  const char* typed[] = {"", "1", "12", "12号", "灯", "灯笼", "茶"};
  std::vector<double> frames;
  for (int letter = 0; auto _ : state) {
    input.SetText(typed[++letter % std::size(typed)]);
    frames.push_back(app.Frame());
    state.SetIterationTime(frames.back() / 1000);
  }
  state.counters["p50_ms"] = Share(frames, 0.5);
  state.counters["max_ms"] = Share(frames, 1);
}
BENCHMARK(TypeIntoTheSearch)->UseManualTime()->Iterations(140)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace citywalk
