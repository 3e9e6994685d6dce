#include <benchmark/benchmark.h>

#include "town.hpp"

namespace citywalk {
namespace {

// The town with all markers and a line's route under the visitor's fingers, while tiles come in: 99 of 100
// frames within 8 ms.
void MapUnderTheFingers(benchmark::State& state) {
  Town town;
  town.ChooseLine();
  town.AtRealSpeed();
  std::vector<double> frames;
  auto add = [&](std::vector<double> times) { frames.insert(frames.end(), times.begin(), times.end()); };
  for (auto _ : state)
    for (int i = 0; i < 4; ++i) {
      add(town.Drag({i % 2 ? 300 : -300, 500}, 90));
      add(town.Pinch(i % 2 ? 0.4f : 2.5f, 45));
    }
  state.counters["p50_ms"] = Share(frames, 0.5);
  state.counters["p99_ms"] = Share(frames, 0.99);
  state.counters["max_ms"] = Share(frames, 1);
}
BENCHMARK(MapUnderTheFingers)->Iterations(2)->Unit(benchmark::kMillisecond);

// A thousand markers of which 40 are in view may cost 1.3 times the frame of these 40 alone.
void MapFullOfMarkers(benchmark::State& state) {
  Town town;
  std::vector<double> few, many;
  for (auto _ : state)
    for (auto [count, frames] : {std::pair(40, &few), {1000, &many}}) {
      town.ShowSights(count);
      for (double time : town.Drag({40, 40}, 120)) frames->push_back(time);
    }
  state.counters["ms_40"] = Share(few, 0.5);
  state.counters["ms_1000"] = Share(many, 0.5);
  state.counters["ratio"] = Share(many, 0.5) / Share(few, 0.5);
}
BENCHMARK(MapFullOfMarkers)->Iterations(3)->Unit(benchmark::kMillisecond);

// A route of a thousand curve points may cost 2 ms a frame.
void MapWithRoute(benchmark::State& state) {
  Town town;
  std::string route;
  for (int i = 0; i <= 100; ++i) route += fmt::format("{},{}|", i * 3 - 150, 150 * std::sin(i * 0.3));
  std::vector<double> without, with;
  for (auto _ : state) {
    MapRound::Instance->DrawRouteLine("0,0", 0, 1);
    for (double time : town.Drag({40, 40}, 120)) without.push_back(time);
    MapRound::Instance->DrawRouteLine(route, 0, 1);
    for (double time : town.Drag({40, 40}, 120)) with.push_back(time);
  }
  state.counters["ms_without"] = Share(without, 0.5);
  state.counters["ms_with"] = Share(with, 0.5);
  state.counters["more_ms"] = Share(with, 0.5) - Share(without, 0.5);
}
BENCHMARK(MapWithRoute)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace citywalk
