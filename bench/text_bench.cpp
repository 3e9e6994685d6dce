#include <benchmark/benchmark.h>

#include "host/base/utf16.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/text/label.hpp"

namespace citywalk {
namespace {

// 200 labels as a full screen has them: names, prices, times, a few sentences.
std::vector<std::string> Screenful() {
  const char* kinds[] = {"青枫古城文昌阁", "¥99.5起",  "08:30-17:30",     "全程12.5公里",
                         "三层木构望远山", "北门入口", "已有328人去过了", "老街茶馆"};
  std::vector<std::string> texts;
  for (int i = 0; i < 200; ++i) {
    texts.emplace_back(kinds[i % 8]);
    AppendCharacter(texts.back(), 0x4E00 + i * 7);  // names bring characters of their own
  }
  return texts;
}

void LayOut200Labels(benchmark::State& state) {
  auto texts = Screenful();
  for (auto _ : state)
    for (auto& text : texts) benchmark::DoNotOptimize(LayOutText(text, {}, {300, 40}));
}
BENCHMARK(LayOut200Labels)->Unit(benchmark::kMillisecond);

// As at the start of the app, when no character was ever measured.
void LayOut200LabelsFirst(benchmark::State& state) {
  auto texts = Screenful();
  for (auto _ : state) {
    state.PauseTiming();
    AppFont().Forget();
    state.ResumeTiming();
    for (auto& text : texts) benchmark::DoNotOptimize(LayOutText(text, {}, {300, 40}));
  }
}
BENCHMARK(LayOut200LabelsFirst)->Unit(benchmark::kMillisecond);

void Paint200Labels(benchmark::State& state) {
  auto texts = Screenful();
  for (auto _ : state)
    for (auto& text : texts) {
      auto quads = QuadsOf(LayOutText(text, {}, {300, 40}), {}, 1);
      benchmark::DoNotOptimize(PaintText(quads, BoundsOf(quads)));
    }
}
BENCHMARK(Paint200Labels)->Unit(benchmark::kMillisecond);

// A frame in which all labels change, and one in which none does.
void FrameOfLabels(benchmark::State& state, bool changing) {
  Host stage;
  stage.Screen.Open({.Card = false});
  auto texts = Screenful();
  std::vector<Label*> labels;
  for (int i = 0; i < 200; ++i) {
    Node& node = stage.Root.Add("Label");
    node.SetSize({300, 40});
    node.SetAnchoredPosition({(i % 3 - 1) * 240, (i / 3 - 33) * 19});
    labels.push_back(&node.Add<Label>());
  }
  std::size_t turn = 0;
  for (auto _ : state) {
    if (changing || turn == 0)
      for (std::size_t i = 0; i < labels.size(); ++i) labels[i]->SetText(texts[(i + turn) % texts.size()]);
    ++turn;
    stage.Frame(1 / 60.0);
  }
}
void FrameOf200NewTexts(benchmark::State& state) { FrameOfLabels(state, true); }
void FrameOf200Labels(benchmark::State& state) { FrameOfLabels(state, false); }
BENCHMARK(FrameOf200NewTexts)->Unit(benchmark::kMillisecond);
BENCHMARK(FrameOf200Labels)->Unit(benchmark::kMillisecond);

void LayOutPage(benchmark::State& state) {
  std::string page;
  while (Utf16Length(page) < 1000)
    page +=
        "文昌阁始建于明万历年间，三层木构，登楼可望全城灰瓦与远山，傍晚尤佳。<b>开放时间</b>: 08:30-17:30。";
  for (auto _ : state) benchmark::DoNotOptimize(LayOutText(page, {}, {686, 1200}));
}
BENCHMARK(LayOutPage)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace citywalk
