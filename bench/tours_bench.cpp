#include <benchmark/benchmark.h>
#include <malloc.h>

#include "app/main/main_footer.hpp"
#include "entered_app.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "host/base/files.hpp"
#include "host/input/input.hpp"
#include "host/run_loop.hpp"
#include "ui/lists/waterfall_table_view.hpp"

namespace citywalk {
namespace {

namespace fs = std::filesystem;

// The home of tours of a city that offers 300 packages, each with a cover of its own.
class Tours : public EnteredApp {
 public:
  Tours() : EnteredApp(nullptr, offered()) {
    std::vector<fs::path> pictures;
    for (auto& file : fs::directory_iterator(Packed / "server/resources/place"))
      pictures.push_back(file.path());
    fs::create_directories(Folder / "files/cover");
    for (size_t i = 1; i <= kPackages; ++i)
      fs::copy_file(pictures[i % pictures.size()], Folder / fmt::format("files/cover/{}.png", i));
    TipManager::Instance->CloseNewPop();  // the position isn't needed
    Open(FooterPanelType::ScenicSpot);
    for (const char* greeting : {"NoviceGuideGui", "PackageGuideGui", "GuideGui"}) {
      GuiManager::Instance->Close(greeting);
      Wait(2);
    }
  }
  ~Tours() { fs::remove_all(data()); }

  void Wait(double seconds) {
    Loop.Run([this, end = Stage.Clock.Now() + seconds] { return Stage.Clock.Now() >= end; });
  }
  void Open(FooterPanelType tab) {
    MainFooter::Instance->OpenPanelByType(tab);
    Wait(3);
  }
  // A finger pulls up the list, over and over, until so many have come.
  bool ScrollTo(int packages) {
    for (int pulls = 0; pulls < 1000; ++pulls) {
      Node* list = sight::Find("Packages");
      if (!list) return false;
      if (list->Get<WaterfallTableView>()->DataCount >= packages) return true;
      glm::vec2 at = sight::CenterOf(*list) - glm::vec2(0, 300);
      Stage.Input.Press(0, at);
      for (int i = 0; i < 15; ++i) {
        Stage.Input.Move(0, at += glm::vec2(0, 40));
        Wait(0.01);
      }
      Stage.Input.Release(0, at);
      Wait(0.5);
    }
    return false;
  }
  static double Megabytes() {
    auto heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
  }

  RunLoop Loop{0};

 private:
  static constexpr size_t kPackages = 300;
  static fs::path data() { return fs::temp_directory_path() / fmt::format("citywalk-tours-{}", getpid()); }
  static fs::path offered() {
    fs::copy("backend/data", data(), fs::copy_options::recursive);
    std::string packages;
    for (size_t i = 1; i <= kPackages; ++i)
      packages += fmt::format(
          R"({}{{"id": {}, "type": 1, "name": "第 {} 段水巷", "city": "310100", "is_recom": 1, "guide": {},
"image": "cover/{}.png", "sale_price": 29, "min_price": 29, "sale_num": 12, "tag": ["语音讲解"]}})",
          i == 1 ? "[" : ",\n", 100 + i, i, i % 3 + 1, i);
    WriteFile(data() / "goods/all.json", packages + "]");
    return data();
  }
};

// Pages and covers come in meanwhile: 99 of 100 frames may take 8 ms. After 300 packages the app may hold 1.4
// times what it held after 30, as 8 MB of the covers seen last are kept.
void ScrollPackages(benchmark::State& state) {
  Tours tours;
  bool there = tours.ScrollTo(30);
  double before = tours.Megabytes();
  tours.Loop.ForgetCosts();
  for (auto _ : state) there = there && tours.ScrollTo(300);
  if (!there) return state.SkipWithError("the packages don't come");
  state.counters["p99_ms"] = tours.Loop.FrameCosts().Slowest1Percent;
  state.counters["MB_at_30"] = before;
  state.counters["times_memory"] = tours.Megabytes() / before;
}
BENCHMARK(ScrollPackages)->Iterations(1)->Unit(benchmark::kSecond);

// From the map back to the tours: no frame may take more than 16.7 ms.
void ReturnToTours(benchmark::State& state) {
  Tours tours;
  tours.Open(FooterPanelType::Main);
  double slowest = 0;
  for (auto _ : state) {
    tours.Loop.ForgetCosts();
    tours.Open(FooterPanelType::ScenicSpot);
    slowest = std::max(slowest, tours.Loop.FrameCosts().Slowest);
    tours.Open(FooterPanelType::Main);
  }
  state.counters["slowest_ms"] = slowest;
}
BENCHMARK(ReturnToTours)->Iterations(5)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace citywalk
