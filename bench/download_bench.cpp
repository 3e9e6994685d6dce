#include <benchmark/benchmark.h>

#include "assets/download_asset_bundle.hpp"
#include "backend/backend.hpp"
#include "framework/core.hpp"
#include "framework/encrypt_helper.hpp"
#include "host/json.hpp"

namespace citywalk {
namespace {

namespace fs = std::filesystem;
constexpr int kFiles = 80, kFileSize = 2'500'000;

// An area of 200 MB on a server without a limit. What counts is the slowest frame, and how many frames each
// file takes: at 5 MB a second its bytes alone take 30.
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
    host.Arrivals.Serve(server);
    Core::Start = {};
    host.Root.Add("Core").Add<Core>();
    auto& download = host.Root.Add("Download").Add<DownloadAssetBundle>();
    bool complete = false;
    download.CompleteDownload_Action = {[&] { complete = true; }};
    download.index = 35;
    download.DownLoad(server.Url() + "/");
    double slowest = 0;
    int frames = 0;
    for (; !complete && frames < 100'000; ++frames) {
      auto start = std::chrono::steady_clock::now();
      host.Frame(1 / 60.0);
      std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
      slowest = std::max(slowest, took.count());
    }
    state.counters["slowest_frame_ms"] = slowest;
    state.counters["frames_per_file"] = double(frames) / kFiles;
  }
  fs::remove_all(folder);
}
BENCHMARK(DownloadArea)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace citywalk
