#include <benchmark/benchmark.h>

#include "host/text_paint.hpp"
#include "host/utf16.hpp"

namespace citywalk {
namespace {

// 200 labels as a full screen has them: names, prices, times, a few sentences.
std::vector<std::string> screenful() {
  const char* kinds[] = {"青枫古城文昌阁", "¥99.5起",  "08:30-17:30",     "全程12.5公里",
                         "三层木构望远山", "北门入口", "已有328人去过了", "老街茶馆"};
  std::vector<std::string> texts;
  for (int i = 0; i < 200; ++i) {
    texts.emplace_back(kinds[i % 8]);
    AppendCharacter(texts.back(), 0x4E00 + i * 7);  // names bring characters of their own
  }
  return texts;
}

void BM_LayOut200Labels(benchmark::State& state) {
  auto texts = screenful();
  for (auto _ : state)
    for (auto& text : texts) benchmark::DoNotOptimize(LayOutText(text, {}, {300, 40}));
}
BENCHMARK(BM_LayOut200Labels)->Unit(benchmark::kMillisecond);

// As at the start of the app, when no character was ever measured.
void BM_LayOut200LabelsFirst(benchmark::State& state) {
  auto texts = screenful();
  for (auto _ : state) {
    state.PauseTiming();
    AppFont().Forget();
    state.ResumeTiming();
    for (auto& text : texts) benchmark::DoNotOptimize(LayOutText(text, {}, {300, 40}));
  }
}
BENCHMARK(BM_LayOut200LabelsFirst)->Unit(benchmark::kMillisecond);

void BM_Paint200Labels(benchmark::State& state) {
  auto texts = screenful();
  for (auto _ : state)
    for (auto& text : texts) {
      auto quads = QuadsOf(LayOutText(text, {}, {300, 40}), {}, 1);
      benchmark::DoNotOptimize(PaintText(quads, BoundsOf(quads)));
    }
}
BENCHMARK(BM_Paint200Labels)->Unit(benchmark::kMillisecond);

void BM_LayOutPage(benchmark::State& state) {
  std::string page;
  while (Utf16Length(page) < 1000)
    page += "文昌阁始建于明万历年间，三层木构，登楼可望全城灰瓦与远山，傍晚尤佳。<b>开放时间</b>: 08:30-17:30。";
  for (auto _ : state) benchmark::DoNotOptimize(LayOutText(page, {}, {686, 1200}));
}
BENCHMARK(BM_LayOutPage)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace citywalk
