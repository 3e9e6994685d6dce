#include <benchmark/benchmark.h>

#include <thread>

#include "assets/download_asset_bundle.hpp"
#include "backend/backend.hpp"
#include "framework/kernel/core.hpp"
#include "framework/settings/encrypt_helper.hpp"
#include "host/data/json.hpp"

namespace citywalk {
namespace {

namespace fs = std::filesystem;
constexpr int kFiles = 80, kFileSize = 2'500'000;

// An area of 200 MB from a server held to so many MB a second, at the pace of a phone: whole and checked
// within 50 seconds at 5 MB a second, and no frame over 16 ms.
void DownloadArea(benchmark::State& state) {
  fs::path folder = fs::temp_directory_path() / fmt::format("citywalk-download-{}", getpid());
  fs::path area = folder / "files/35";
  fs::create_directories(area);
  AbInfo info;
  for (int i = 0; i < kFiles; ++i) {
    std::string name = fmt::format("area_35_manifest{}", i);
    WriteFile(area / name, std::string(kFileSize, char('a' + i % 26)));
    info.AbFileInfos.push_back(
        {.FileName = name, .FileSize = kFileSize, .MD5 = EncryptHelper::MD5File(area / name), .Url = name});
  }
  WriteFile(area / "AbCloudInfos.json", ToJson(info));

  for (auto _ : state) {
    fs::remove_all(folder / "data");
    Host host;
    host.DataFolder = folder / "data";
    Backend server({.Data = "backend/data", .State = folder / "state", .Files = {folder / "files"}},
                   host.Clock);
    server.BytesPerSecond = double(state.range(0)) * 1e6;
    host.Arrivals.Serve(server);
    Core::Start = {};
    host.Root.Add("Core").Add<Core>();
    auto& download = host.Root.Add("Download").Add<DownloadAssetBundle>();
    bool complete = false;
    download.CompleteDownload_Action = {[&] { complete = true; }};
    download.index = 35;
    download.DownLoad(DownloadABType::Area, server.Url() + "/", ABConfigData::AB_AREAINFOS);
    std::vector<double> frames;
    using Time = std::chrono::steady_clock;
    constexpr auto kFrame =
        std::chrono::duration_cast<Time::duration>(std::chrono::duration<double>(1 / 60.0));
    for (auto next = Time::now(); !complete && frames.size() < 60 * 120; next += kFrame) {
      std::this_thread::sleep_until(next);
      auto start = Time::now();
      host.Frame(1 / 60.0);
      frames.push_back(std::chrono::duration<double, std::milli>(Time::now() - start).count());
    }
    std::ranges::sort(frames);
    state.counters["seconds"] = double(frames.size()) / 60;
    state.counters["frame_ms_median"] = frames[frames.size() / 2];
    state.counters["frame_ms_p99"] = frames[frames.size() * 99 / 100];
    state.counters["frame_ms_slowest"] = frames.back();
  }
  fs::remove_all(folder);
}
BENCHMARK(DownloadArea)->Arg(5)->Arg(50)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace citywalk
