#include <benchmark/benchmark.h>

#include "app/town/lines/route_planning.hpp"

namespace citywalk {
namespace {

// A visitor's own line of so many stations, between two frames: 16.7 ms for 40.
void PlanLine(benchmark::State& state) {
  SiteList stations;
  for (int i = 0; i < state.range(0); ++i) {
    stations.push_back(std::make_shared<LineSite>());
    stations.back()->pos_in_unity_map =
        fmt::format("{:.6f},{:.6f}", 120.42 + i * 37 % 41 * 0.0002, 30.88 + i * 17 % 43 * 0.0002);
  }
  for (auto _ : state) benchmark::DoNotOptimize(RoutePlanning::LineRankBySite(stations));
}
BENCHMARK(PlanLine)->Arg(6)->Arg(40)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace citywalk
