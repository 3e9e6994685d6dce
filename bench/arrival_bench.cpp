#include <benchmark/benchmark.h>

#include "host/base/files.hpp"

namespace citywalk {
namespace {

namespace fs = std::filesystem;

// The slowest frame from the fix that reaches a station until its first page stands. The visitor is walking:
// it may take 16.7 ms.
void ReachStation(benchmark::State& state) {
  fs::path programs = fs::read_symlink("/proc/self/exe").parent_path();
  fs::path journeys = programs / "../../tests/journeys";
  fs::path folder = fs::temp_directory_path() / fmt::format("citywalk-arrival-{}", getpid());
  fs::create_directories(folder);
  WriteFile(folder / "arrival.txt", fmt::format("play {}\n{}", (journeys / "enter_map.txt").string(),
                                                R"(tap ScenicSpotListsBtn
text "水巷慢行"
drag Sheet/Head 0 500
tap Buttons/Open[1]
tap "我知道了"
tap "南门牌坊"
tap GetBtn
gone RouteStationsGui/Sheet
idle 20
tap Journey/Note
gone GuideGui
fix 120.4245,30.8819
wait 5
measure
fix 120.423766,30.881170
see ArriveSiteView
wait 1
)"));
  std::string command = fmt::format("{} --journey {} --out {} > /dev/null", (programs / "citywalk").string(),
                                    (folder / "arrival.txt").string(), folder.string());
  for (auto _ : state) {
    if (std::system(command.c_str()) != 0) state.SkipWithError("the station wasn't reached");
    std::string report = ReadFile(folder / "report.txt");
    constexpr std::string_view kSlowest = " max ";
    state.SetIterationTime(std::atof(report.c_str() + report.find(kSlowest) + kSlowest.size()) / 1000);
  }
  fs::remove_all(folder);
}
BENCHMARK(ReachStation)
    ->UseManualTime()
    ->Iterations(1)
    ->Repetitions(5)
    ->ReportAggregatesOnly()
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace citywalk
