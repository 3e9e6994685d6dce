/*
 * Measures one call of MapService::UpdateLocation with many points on the map. It starts a Core
 * with the services registered here, lets a few frames pass, fills the MapService by hand with a
 * map, points and voice packets, and then moves the visitor in the timed loop. The account,
 * Core::Start and Core::_MoniAng are global, so they are set again at the end, for whatever runs
 * next in this process.
 */
#include <benchmark/benchmark.h>

#include "app/map/location/map_service.hpp"
#include "app/town/area/lbs_service.hpp"
#include "app/town/area/map_pos_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "framework/kernel/account.hpp"
#include "framework/kernel/core.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
namespace {

// One fix a second with a thousand points around, also while the visitor drags the map: at most 1 ms.
void FixAmongPoints(benchmark::State& state) {
  Host host;
  host.DataFolder = std::filesystem::temp_directory_path() / fmt::format("citywalk-fix-{}", getpid());
  account().Token = [] { return "token"; };
  // Has to be set before the Core is added below. Register uses Core::Instance, so it can run only
  // once there is a Core.
  Core::Start = {.First = {},
                 .Register =
                     [](Node&) {
                       Core& core = *Core::Instance;
                       core.AddService<PersistenceService>();
                       core.AddService<SettingService>();
                       core.AddService<RestService>();
                       core.AddService<LBSService>();
                       core.AddService<LineService>();
                       core.AddService<MapService>();
                     },
                 .ServicesReady = {}};
  host.Root.Add("Core").Add<Core>();
  for (int frame = 0; frame < 3; ++frame) host.Frame(1 / 60.0);
  Core::_MoniAng = 0;
  SettingService::Instance->SetUserName("visitor");
  SettingService::Instance->SetTipMapCount(1);

  MapService& map = *MapService::Instance;
  // The two reference points are 0.02 degrees and 2000 pixels apart in both directions, so 0.00001
  // degrees are one pixel.
  map.SetMapDtos({std::make_shared<MapDto>(MapDto{.pixel_width = 2000,
                                                  .pixel_height = 2000,
                                                  .reference_loc1 = "119.99,29.99",
                                                  .reference_loc2 = "120.01,30.01",
                                                  .reference_pixel1 = "-1000,-1000",
                                                  .reference_pixel2 = "1000,1000",
                                                  .range = 500})});
  for (int i = 0; i < state.range(0); ++i) {
    auto point = std::make_shared<ExpertDto>();
    point->id = i;
    // Rows of 40 points that are 0.0005 degrees or 50 pixels apart: point 999 is in column 39 of
    // row 24, at 120.009500,30.002000.
    point->pos_in_unity_map = fmt::format("{:.6f},{:.6f}", 119.99 + i % 40 * 0.0005, 29.99 + i / 40 * 0.0005);
    map.ExpertDtos.push_back(point);
    map.voicePacketDtos.push_back({.id = i, .gps = fmt::format("120.{:06},31", i)});  // out of earshot
  }
  int step = 0;
  for (auto _ : state) {
    ++step;
    // Moves east by one pixel a call, just north of the last of 1000 points, and is back at
    // 119.991 on every thousandth call.
    map.UpdateLocation(119.991 + step % 1000 * 0.00001, 30.0021, true);
  }
  account() = {};
  Core::Start = {};
  Core::_MoniAng = 19000;
  std::filesystem::remove_all(host.DataFolder);
}
BENCHMARK(FixAmongPoints)->Arg(1000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace citywalk
