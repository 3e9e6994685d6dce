/*
 * Measures how long it takes to build a screen of nodes from XML and to copy one that is already
 * built. Screen writes the XML, whose rows use the BenchCaption component defined here; OpenLayout
 * loads it anew in each round, while CopyLayout loads it once and then copies that tree.
 */
#include <benchmark/benchmark.h>

#include "host/host.hpp"
#include "host/layout/layout.hpp"
#include "host/stage/node_copy.hpp"

namespace citywalk {
namespace {

class BenchCaption : public Component {
 public:
  std::string text;
  int size = 20;
  glm::vec4 padding{0};
  Ref<Node> target;
  FIELDS(BenchCaption, Component, text, size, padding, target)
};
HOST_COMPONENT(BenchCaption);

// 201 nodes with 150 components: rows of a picture, a title and a line of text.
std::string Screen() {
  std::string xml = "<Node>";
  // The rows are 112 high and follow one another without a gap, so row 3 starts at 336.
  for (int i = 0; i < 50; ++i)
    xml += fmt::format(
        R"(<BenchCaption name="Row{0}" top="{1}" height="112" left="32" right="32" target="Title">
             <Node name="Picture" left="24" width="88" top="12" height="88"/>
             <BenchCaption name="Title" left="136" right="24" top="12" height="44" text="城墙小茶馆" size="32"/>
             <BenchCaption key="Text{0}" left="136" right="24" bottom="12" height="36" text="第{0}号" size="28"/>
           </BenchCaption>)",
        i, i * 112);
  return xml + "</Node>";
}

void OpenLayout(benchmark::State& state) {
  Host host;
  std::string screen = Screen();
  // The lambda refers to the local text, so `screen` has to outlive `layouts`. Names other than
  // Screen give no layout.
  Layouts layouts(
      [&](const std::string& name) { return name == "Screen" ? std::optional(screen) : std::nullopt; });
  for (auto _ : state) benchmark::DoNotOptimize(layouts.Load("Screen"));
}
BENCHMARK(OpenLayout)->Unit(benchmark::kMicrosecond);

void CopyLayout(benchmark::State& state) {
  Host host;
  std::string screen = Screen();
  auto node = Layouts([&](const std::string& name) {
                return name == "Screen" ? std::optional(screen) : std::nullopt;
              }).Load("Screen");
  // The source was loaded before the loop, so reading the XML isn't part of the time.
  for (auto _ : state) benchmark::DoNotOptimize(Copy(*node));
}
BENCHMARK(CopyLayout)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace citywalk
