#include <benchmark/benchmark.h>

#include "app/town/lines/line_info.hpp"
#include "entered_app.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/event_records.hpp"

namespace citywalk {
namespace {

SharedLine LineOf(int stations) {
  auto line = std::make_shared<LineInfo>();
  line->name = "水巷慢行";
  for (int i = 1; i <= stations; ++i) {
    auto& station = line->sites->emplace_back(std::make_shared<LineSite>());
    station->name = fmt::format("第 {} 座桥", i);
    station->orderTitle = i;
    station->is_complete = true;
    station->plot_intro = "桥头的石狮子少了一只，问过的人都说它去看灯了。";
    for (const char* name : {"望溪塔", "听雨茶楼", "古戏台"}) {
      station->places.push_back(std::make_shared<PlaceDto>());
      station->places.back()->name = name;
    }
  }
  return line;
}

// Whole frames, with drawing, of the sheet with so many open stations that is scrolled by 20 units in each:
// 60 may cost 1.3 times what 6 do.
void ScrollStations(benchmark::State& state) {
  EnteredApp app;
  Core& core = *Core::Instance;
  core.PostNotification(NotificationName::Line_ChoosePanel, {LinePanelType::Detail});
  core.PostNotification(NotificationName::Line_RefreshData,
                        {LinePanelType::List, std::vector<SharedMyLine>(), LineOf(state.range(0)), false});
  core.PostNotification(NotificationName::Line_SetPanelView, {LinePanelType::Detail});
  app.Run(3);
  Node* rows = sight::Find("StationRows");
  if (!rows) return state.SkipWithError("the sheet isn't open");
  for (auto& row : rows->Children())
    if (Node* head = row->ActiveSelf() ? row->Find("Head") : nullptr)
      EventTriggerListener::Get(*head).OnClick(head);
  Node& sheet = *sight::Find("RouteStationsGui/Sheet");
  sheet.SetAnchoredPosition({0, sheet.Height()});  // all the way up
  app.Run(1);
  float way = 20;
  for (auto _ : state) {
    glm::vec2 at = rows->AnchoredPosition();
    if (at.y + way < 20 || at.y + way > 800) way = -way;
    rows->SetAnchoredPosition({at.x, at.y + way});
    app.Stage.Frame(1 / 60.0);
  }
}
BENCHMARK(ScrollStations)->Arg(6)->Arg(60)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace citywalk
