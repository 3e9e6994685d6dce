#include <benchmark/benchmark.h>
#include <malloc.h>

#include "app/account/login_ctrl.hpp"
#include "app/main/main_footer.hpp"
#include "app/start/start.hpp"
#include "backend/backend.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "host/base/files.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/input/input.hpp"
#include "host/journey/sight.hpp"
#include "host/run_loop.hpp"
#include "ui/lists/page_table_view.hpp"

namespace citywalk {
namespace {

namespace fs = std::filesystem;

// The home of tours of a city that offers 300 packages, each with a cover of its own.
class Tours {
 public:
  Tours() {
    fs::path packed = fs::read_symlink("/proc/self/exe").parent_path() / "packed";
    app_.AssetsFolder = packed / "app";
    app_.DataFolder = folder_ / "phone";
    fs::copy(packed / "backend", folder_ / "data", fs::copy_options::recursive);
    offerPackages(packed / "server/resources/place");
    server_ = std::make_unique<Backend>(
        BackendOptions{.Data = folder_ / "data",
                       .State = folder_ / "state",
                       .Files = {folder_ / "files", packed / "server/resources", packed / "server"}},
        app_.Clock);
    server_->Faults.Order(R"(/index/version set {"is_secret":false})");
    app_.Arrivals.Serve(*server_);
    app_.Arrivals.StandStill = true;
    app_.Screen.Open({});
    StartApp(server_->Url());
    Wait(5);
    LoginCtrl::Instance().SetIsAgree(true);
    EventTriggerListener::Get(*sight::Find("Login")).OnClick(sight::Find("Login"));
    Wait(15);
    Open(FooterPanelType::ScenicSpot);
    for (const char* greeting : {"NoviceGuideGui", "PackageGuideGui"}) {
      GuiManager::Instance->Close(greeting);
      Wait(2);
    }
  }
  ~Tours() {
    while (Node* node = app_.Root.Child(0)) node->DestroyNow();
    Core::Start = {};
    fs::remove_all(folder_);
  }

  void Wait(double seconds) {
    loop_.Run([this, end = app_.Clock.Now() + seconds] { return app_.Clock.Now() >= end; });
  }
  void Open(FooterPanelType tab) {
    MainFooter::Instance->OpenPanelByType(tab);
    Wait(2);
  }
  // A finger pulls up the list, over and over, until so many have come.
  bool ScrollTo(int packages) {
    Node* list = sight::Find("Packages");
    for (int pulls = 0; list && pulls < 2000; ++pulls) {
      if (list->Get<PageTableView>()->WaterfallTableView->DataCount >= packages) return true;
      glm::vec2 at = sight::CenterOf(*list) - glm::vec2(0, 300);
      app_.Input.Press(0, at);
      for (int i = 0; i < 15; ++i) {
        app_.Input.Move(0, at += glm::vec2(0, 40));
        Wait(0);
        Wait(1 / 120.0);
      }
      app_.Input.Release(0, at);
      Wait(0.5);
    }
    return false;
  }
  double Megabytes() {
    auto heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
  }
  RunLoop& Loop() { return loop_; }

 private:
  void offerPackages(const fs::path& pictures) {
    std::vector<fs::path> covers;
    for (auto& file : fs::directory_iterator(pictures)) covers.push_back(file.path());
    fs::create_directories(folder_ / "files/cover");
    std::string packages;
    for (size_t i = 1; i <= 300; ++i) {
      fs::copy_file(covers[i % covers.size()], folder_ / fmt::format("files/cover/{}.png", i));
      packages +=
          fmt::format(R"({}{{"id": {}, "type": 1, "name": "第 {} 段水巷", "city": "310100", "is_recom": 1,
"image": "cover/{}.png", "sale_price": 29, "min_price": 29, "sale_num": 12, "tag": ["语音讲解"], "guide": {}}})",
                      i == 1 ? "[" : ",\n", 100 + i, i, i, i % 3 + 1);
    }
    WriteFile(folder_ / "data/goods/all.json", packages + "]");
  }

  fs::path folder_ = fs::temp_directory_path() / fmt::format("citywalk-tours-{}", getpid());
  Host app_;
  std::unique_ptr<Backend> server_;
  RunLoop loop_{0};
};

// Pages and covers come in meanwhile: 99 of 100 frames may take 8 ms. After 300 packages the app may hold 1.2
// times what it held after 30.
void ScrollPackages(benchmark::State& state) {
  Tours tours;
  if (!tours.ScrollTo(30)) return state.SkipWithError("the packages don't come");
  double before = tours.Megabytes();
  tours.Loop().ForgetCosts();
  for (auto _ : state)
    if (!tours.ScrollTo(300)) return state.SkipWithError("the packages don't come");
  state.counters["p99_ms"] = tours.Loop().FrameCosts().Slowest1Percent;
  state.counters["MB_at_30"] = before;
  state.counters["more_memory"] = tours.Megabytes() / before;
}
BENCHMARK(ScrollPackages)->Iterations(1)->Unit(benchmark::kSecond);

// From the map back to the tours: no frame may take more than 16.7 ms.
void ReturnToTours(benchmark::State& state) {
  Tours tours;
  tours.Open(FooterPanelType::Main);
  double slowest = 0;
  for (auto _ : state) {
    tours.Loop().ForgetCosts();
    tours.Open(FooterPanelType::ScenicSpot);
    slowest = std::max(slowest, tours.Loop().FrameCosts().Slowest);
    tours.Open(FooterPanelType::Main);
  }
  state.counters["slowest_ms"] = slowest;
}
BENCHMARK(ReturnToTours)->Iterations(10)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace citywalk
