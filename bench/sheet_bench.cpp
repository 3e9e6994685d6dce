#include <benchmark/benchmark.h>

#include "app/account/login_ctrl.hpp"
#include "app/lines/service/line_info.hpp"
#include "app/start/start.hpp"
#include "backend/backend.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/kernel/event_records.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/journey/sight.hpp"

namespace citywalk {
namespace {

namespace fs = std::filesystem;

void Tap(const char* name) {
  Node* button = sight::Find(name);
  if (button) EventTriggerListener::Get(*button).OnClick(button);
}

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
  fs::path folder = fs::temp_directory_path() / fmt::format("citywalk-sheet-{}", getpid());
  {
    Host stage;
    stage.Screen.Open({});
    Backend server({.Data = "backend/data", .State = folder / "state"}, stage.Clock);
    stage.Arrivals.Serve(server);
    stage.Arrivals.StandStill = true;
    stage.AssetsFolder = fs::read_symlink("/proc/self/exe").parent_path() / "packed/app";
    stage.DataFolder = folder / "phone";
    auto run = [&](double seconds) {
      for (int i = 0; i < seconds * 60; ++i) stage.Frame(1 / 60.0);
    };
    server.Faults.Order(R"(/index/version set {"is_secret":false})");
    StartApp(server.Url());
    run(5);
    LoginCtrl::Instance().SetIsAgree(true);
    Tap("Login");
    run(8);
    GuiManager::Instance->Close("ActivityShowGui");

    Core& core = *Core::Instance;
    core.PostNotification(NotificationName::Line_ChoosePanel, {LinePanelType::Detail});
    core.PostNotification(NotificationName::Line_RefreshData,
                          {LinePanelType::List, std::vector<SharedMyLine>(), LineOf(state.range(0)), false});
    core.PostNotification(NotificationName::Line_SetPanelView, {LinePanelType::Detail});
    run(3);
    Node* rows = sight::Find("StationRows");
    if (!rows) return state.SkipWithError("the sheet isn't open");
    for (auto& row : rows->Children())
      if (Node* head = row->ActiveSelf() ? row->Find("Head") : nullptr)
        EventTriggerListener::Get(*head).OnClick(head);
    Node& sheet = *sight::Find("RouteStationsGui/Sheet");
    sheet.SetAnchoredPosition({0, sheet.Height()});  // all the way up
    run(1);
    float way = 20;
    for (auto _ : state) {
      glm::vec2 at = rows->AnchoredPosition();
      if (at.y + way < 20 || at.y + way > 800) way = -way;
      rows->SetAnchoredPosition({at.x, at.y + way});
      stage.Frame(1 / 60.0);
    }
    while (Node* node = stage.Root.Child(0)) node->DestroyNow();
  }
  Core::Start = {};
  fs::remove_all(folder);
}
BENCHMARK(ScrollStations)->Arg(6)->Arg(60)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace citywalk
