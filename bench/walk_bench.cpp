#include <benchmark/benchmark.h>
#include <malloc.h>

#include "app/guide/arrival/open_arrival.hpp"
#include "app/town/lines/line_service.hpp"
#include "entered_app.hpp"
#include "framework/kernel/bus_names.hpp"

namespace citywalk {
namespace {

double Megabytes() {
  auto held = mallinfo2();
  return static_cast<double>(held.uordblks + held.hblkhd) / 1e6;
}

// Each station has two pages with a picture of its own, and a voice.
SharedLine LineOf(int stations, const EnteredApp& app) {
  auto line = std::make_shared<LineInfo>();
  auto files = app.Folder / "files";
  std::filesystem::create_directories(files / "walk");
  for (int i = 1; i <= stations; ++i) {
    auto& station = line->sites->emplace_back(std::make_shared<LineSite>());
    station->tourism_site_id = 1000 + i;
    station->name = fmt::format("第 {} 座桥", i);
    station->trigger_behavior.emplace().trigger_type = 1;
    station->trigger_info.emplace();
    for (int page : {1, 2}) {
      std::string picture = fmt::format("walk/{}_{}.png", i, page);
      std::filesystem::copy_file(app.Packed / "server/resources/place/lanterns.png", files / picture);
      station->trigger_info->push_back({.image = picture,
                                        .intro = "桥头的石狮子少了一只，问过的人都说它去看灯了。",
                                        .title = station->name,
                                        .audio = "audio/page_gate.mp3",
                                        .letter_url = "audio/page_gate.srt"});
    }
  }
  return line;
}

// What the app holds after 40 stations, against what it held after 4: phones end apps that grow, and a walk
// takes hours. It may be 1.4 times as much: 8 MB of
// the pictures seen last are kept.
void WalkForHours(benchmark::State& state) {
  for (auto _ : state) {
    EnteredApp app;
    LineService::Instance->ChooseLine(2);
    LineService::Instance->SetMapLine(LineOf(40, app));
    double after4 = 0;
    int visited = 0;
    for (auto& station : LineService::Instance->GetChooseRouteStation()) {
      OpenArrival(PointType::Site, station->tourism_site_id);
      app.Run(5);
      if (!sight::Find("ArriveSiteView")) return state.SkipWithError("a station holds nothing");
      Core::Instance->PostNotification(NotificationName::SitePop_ChangeImage, {2});
      app.Run(2);
      EnteredApp::Tap("CloseBtn");
      app.Run(15);  // on the way
      if (++visited == 4) after4 = Megabytes();
    }
    state.counters["MB_after_4"] = after4;
    state.counters["MB_after_40"] = Megabytes();
  }
}
BENCHMARK(WalkForHours)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace citywalk
