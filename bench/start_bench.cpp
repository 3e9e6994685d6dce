#include <benchmark/benchmark.h>

#include "host/base/files.hpp"

namespace citywalk {
namespace {

namespace fs = std::filesystem;

// From the process's start to the first screen that can be used, at real speed. The logo fades for 2 seconds;
// all else together may take 0.3.
void StartApp(benchmark::State& state) {
  fs::path programs = fs::read_symlink("/proc/self/exe").parent_path();
  fs::path folder = fs::temp_directory_path() / fmt::format("citywalk-start-{}", getpid());
  fs::create_directories(folder);
  WriteFile(folder / "start.txt", "see Login\n");
  std::string command =
      fmt::format("{} --journey {} --speed 1 --out {} > /dev/null", (programs / "citywalk").string(),
                  (folder / "start.txt").string(), folder.string());
  for (auto _ : state) {
    if (std::system(command.c_str()) != 0) state.SkipWithError("the app didn't start");
    std::string report = ReadFile(folder / "report.txt");
    constexpr std::string_view kStart = "start ms ";
    state.SetIterationTime(std::atof(report.c_str() + report.find(kStart) + kStart.size()) / 1000);
  }
  fs::remove_all(folder);
}
BENCHMARK(StartApp)->UseManualTime()->Iterations(1)->Repetitions(9)->ReportAggregatesOnly()->Unit(
    benchmark::kMillisecond);

}  // namespace
}  // namespace citywalk
