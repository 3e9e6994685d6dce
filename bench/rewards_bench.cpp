#include <benchmark/benchmark.h>

#include "app/newcomers/walk/tutorial.hpp"
#include "framework/settings/setting_service.hpp"
#include "town.hpp"

namespace citywalk {
namespace {

void Tell(benchmark::State& state, const std::vector<double>& frames) {
  state.counters["p50_ms"] = Share(frames, 0.5);
  state.counters["p99_ms"] = Share(frames, 0.99);
  state.counters["max_ms"] = Share(frames, 1);
}

void Open(Town& town, const char* page, const Args& args = {}) {
  GuiManager::Instance->Open(page, args);
  town.Frames(120);
}

void Add(std::vector<double>& frames, const std::vector<double>& more) {
  frames.insert(frames.end(), more.begin(), more.end());
}

// A photo of 3000 x 4000 that two fingers make four times as large and one moves about: it has to stay
// between them, so 99 of 100 frames come within 8 ms.
void PhotoBetweenFingers(benchmark::State& state) {
  Town town;
  auto photo = std::make_shared<Picture>(3000, 4000);
  for (int y = 0; y < 4000; ++y)
    for (int x = 0; x < 3000; ++x) photo->Set(x, y, Color(x / 12, y / 16, 128));
  Open(town, "ImageShowGui", {SharedPicture(photo)});
  std::vector<double> frames;
  for (auto _ : state) {
    Add(frames, town.Pinch(4, 60));
    for (int i = 0; i < 3; ++i) Add(frames, town.Drag({200, 300}, 90));
    Add(frames, town.Pinch(0.25f, 60));
  }
  Tell(state, frames);
}
BENCHMARK(PhotoBetweenFingers)->Iterations(2)->Unit(benchmark::kMillisecond);

// A finger that goes back and forth through the guide film: 99 of 100 frames within 33 ms, or the picture
// doesn't follow.
void FilmBackwards(benchmark::State& state) {
  Town town;
  Open(town, "GuideVideoGui");
  town.Frames(300);
  town.AtRealSpeed();
  std::vector<double> frames;
  for (auto _ : state) Add(frames, town.Drag({500, 0}, 300));
  Tell(state, frames);
}
BENCHMARK(FilmBackwards)->Iterations(2)->Unit(benchmark::kMillisecond);

// The wheel's turn with its lights: 99 of 100 frames within 16.7 ms, since a disc that stumbles looks rigged.
void WheelTurns(benchmark::State& state) {
  Town town;
  SettingService::Instance->SetGuideComplete(GuideType::Lottery);
  Open(town, "LotteryGui");
  std::vector<double> frames;
  for (auto _ : state) {
    town.Tap("Pointer");
    Add(frames, town.Frames(420));
    town.Frames(60);
    town.Tap(sight::Find("GetAwardBtn") ? "GetAwardBtn" : "NextBtn");
    town.Frames(60);
  }
  Tell(state, frames);
}
BENCHMARK(WheelTurns)->Iterations(2)->Unit(benchmark::kMillisecond);

// The walk at home tells a new position in every frame, and the map moves all the time: 99 of 100 frames
// within 16.7 ms.
void WalkAtHome(benchmark::State& state) {
  Town town;
  std::vector<double> frames;
  for (auto _ : state) {
    Tutorial::Begin(GuideType::SimulationTravel);
    town.Frames(600);
    for (const char* step : {"StartPointView", "ListGuideView1", "ListGuideView2"}) {
      town.Tap(step);
      town.Frames(60);
    }
    town.Tap("ListGuideView3");
    Add(frames, town.Frames(240));
    town.Tap("SitePosGuideView");
    Add(frames, town.Frames(240));
    Tutorial::End();
    town.Frames(120);
  }
  Tell(state, frames);
}
BENCHMARK(WalkAtHome)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace citywalk
