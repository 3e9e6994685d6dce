#include <benchmark/benchmark.h>

#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/input/touch_area.hpp"
#include "host/text/label.hpp"
#include "ui/lists/table_view.hpp"

namespace citywalk {
namespace {

// Whole frames, with drawing, of a list that is scrolled by 40 units in each, back and forth: a list of
// 10,000 rows costs what one of 100 does.
void ScrollList(benchmark::State& state) {
  Host host;
  host.Screen.Open({});
  Node& list = host.Root.Add("list");
  list.SetActive(false);
  list.SetSize({750, 1100});
  list.Add<TouchArea>();
  Node& content = list.Add("content");
  content.SetSize({750, 100});
  auto& area = list.Add<ScrollArea>();
  area.content = content;
  area.horizontal = false;
  Node& row = content.Add("row");
  row.SetActive(false);
  row.SetSize({686, 120});
  row.Add<Label>();
  auto& table = list.Add<TableView>();
  table.itemTemplate = row;
  list.SetActive(true);
  table.SetItemCallBack = [](Node* cell, int index) {
    cell->Get<Label>()->SetText(fmt::format("溪街 {} 号", index));
  };
  table.InitList(static_cast<int>(state.range(0)));
  float way = 40, y = 0, end = 90 * 120;
  for (auto _ : state) {
    if (y + way < 0 || y + way > end) way = -way;
    y += way;
    content.SetAnchoredPosition({0, y});
    host.Frame(1 / 60.0);
  }
}
BENCHMARK(ScrollList)->Arg(100)->Arg(10'000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace citywalk
