#include <benchmark/benchmark.h>

#include "host/host.hpp"

namespace citywalk {
namespace {

constexpr int kTasks = 10000;

// 10,000 tasks that sleep cost next to nothing in a frame ...
void TasksWaitingForSeconds(benchmark::State& state) {
  Host stage;
  auto wait = [](Scope&) -> Task<> { co_await Seconds(1e9); };
  Scope scope;
  for (int i = 0; i < kTasks; ++i) wait(scope);
  for (auto _ : state) stage.Frame(1 / 60.0);
}
BENCHMARK(TasksWaitingForSeconds)->Unit(benchmark::kMicrosecond);

// ... and those that look around in every frame little.
void TasksWokenEveryFrame(benchmark::State& state) {
  Host stage;
  auto walk = [](Scope&) -> Task<> {
    for (;;) co_await NextFrame();
  };
  Scope scope;
  for (int i = 0; i < kTasks; ++i) walk(scope);
  for (auto _ : state) stage.Frame(1 / 60.0);
}
BENCHMARK(TasksWokenEveryFrame)->Unit(benchmark::kMicrosecond);

void TasksStartedAndEnded(benchmark::State& state) {
  Host stage;
  auto wait = [](Scope&) -> Task<> { co_await Seconds(1e9); };
  for (auto _ : state) {
    Scope scope;
    for (int i = 0; i < kTasks; ++i) wait(scope);
  }
}
BENCHMARK(TasksStartedAndEnded)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace citywalk
