#include <benchmark/benchmark.h>

#include <thread>

#include "app/lines/service/line_service.hpp"
#include "app/map/levels/map_point_scale.hpp"
#include "app/map/levels/map_pos_service.hpp"
#include "app/map/location/map_service.hpp"
#include "app/map/route/map_round.hpp"
#include "app/map/screen/map_root_gui.hpp"
#include "entered_app.hpp"
#include "framework/kernel/bus_names.hpp"
#include "host/input/input.hpp"

namespace citywalk {
namespace {

// Processor time, since other programs run beside this one.
double Milliseconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// The whole app with the sample town on the screen, zoomed to where its markers are.
class Town : public EnteredApp {
 public:
  Town() : EnteredApp([](Host& phone) { phone.Device.Location.Report(120.4235, 30.8846, 30); }) {
    for (int i = 0; i < 60 && !sight::FindText("确定"); ++i) run(30);
    Node* agree = sight::FindText("确定")->node().Parent();
    EventTriggerListener::Get(*agree).OnClick(agree);
    run(120);
    MapRootGui::Instance->OnMapScaleChange(2.4f);
    run(120);
  }

  // A finger that goes there and back; the times of the frames.
  std::vector<double> Drag(glm::vec2 way, int frames) {
    Input& input = Stage.Input;
    glm::vec2 from = sight::CenterOf(*sight::Find("MapScrollRect")) - way * 0.5f;
    input.Press(0, from);
    std::vector<double> times;
    for (int i = 0; i < frames; ++i) {
      input.Move(0, from + way * (0.5f - 0.5f * std::cos(static_cast<float>(i) * 0.1f)));
      times.push_back(frame());
    }
    input.Release(0, from);
    run(60);
    return times;
  }
  std::vector<double> Pinch(float factor, int frames) {
    Input& input = Stage.Input;
    glm::vec2 center = sight::CenterOf(*sight::Find("MapScrollRect"));
    std::vector<double> times;
    auto fingers = [&](auto act, float away) {
      (input.*act)(0, center - glm::vec2(away, 0));
      (input.*act)(1, center + glm::vec2(away, 0));
    };
    float from = factor > 1 ? 60 : 240, to = from * factor;
    for (int finger : {0, 1}) input.Press(finger, center + glm::vec2(finger == 0 ? -from : from, 0));
    for (int i = 1; i <= frames; ++i) {
      fingers(&Input::Move, std::lerp(from, to, static_cast<float>(i) / static_cast<float>(frames)));
      times.push_back(frame());
    }
    fingers(&Input::Release, to);
    run(5);
    return times;
  }
  void ChooseLine() {
    LineService::Instance->ChooseLine(2);
    Core::Instance->SendCommand(CtrlName::MapCtrl, CmdName::UpdateItems, {true});
    run(120);
  }
  // Sights in rows; the first 40 are in view.
  void ShowSights(int count) {
    glm::vec2 middle = -MapRootGui::Instance->mapContent->AnchoredPosition() / 2.4f;
    PlaceList sights;
    for (int i = 0; i < count; ++i) {
      glm::vec2 pixel = i < 40 ? middle + glm::vec2(i % 5 - 2, i / 5 - 3.5f) * 50.0f
                               : glm::vec2(i % 32 * 6 - 490, i / 32 * 20 - 320);
      glm::vec2 place = MapPosService::Instance().GetLatitudeAndLongitude(0, pixel);
      auto sight = std::make_shared<PlaceDto>();
      sight->id = 1000 + i;
      sight->name = fmt::format("枕溪{}号", i);
      sight->pos_in_unity_map = fmt::format("{:.7f},{:.7f}", place.x, place.y);
      sights.push_back(sight);
    }
    MapService& map = *MapService::Instance;
    map.LineOffPlaceDtos = sights;
    map.LineOffPublicPlaceDtos.clear();
    Core::Instance->PostNotification(NotificationName::MapUpdateItems);
    run(120);
  }
  // At the speed of a real screen, so that tiles come while the map moves.
  void AtRealSpeed() {
    Stage.Arrivals.StandStill = false;
    real_ = true;
  }

 private:
  double frame() {
    auto next = std::chrono::steady_clock::now() + std::chrono::microseconds(16667);
    double start = Milliseconds();
    Stage.Frame(1 / 60.0);
    double took = Milliseconds() - start;
    if (real_) std::this_thread::sleep_until(next);
    return took;
  }
  void run(int frames) {
    for (int i = 0; i < frames; ++i) frame();
  }

  bool real_ = false;
};

// The town with all markers and a line's route under the visitor's fingers, while tiles come in: 99 of 100
// frames within 8 ms.
void MapUnderTheFingers(benchmark::State& state) {
  Town town;
  town.ChooseLine();
  town.AtRealSpeed();
  std::vector<double> frames;
  auto add = [&](std::vector<double> times) { frames.insert(frames.end(), times.begin(), times.end()); };
  for (auto _ : state)
    for (int i = 0; i < 4; ++i) {
      add(town.Drag({i % 2 ? 300 : -300, 500}, 90));
      add(town.Pinch(i % 2 ? 0.4f : 2.5f, 45));
    }
  state.counters["p50_ms"] = Share(frames, 0.5);
  state.counters["p99_ms"] = Share(frames, 0.99);
  state.counters["max_ms"] = Share(frames, 1);
}
BENCHMARK(MapUnderTheFingers)->Iterations(2)->Unit(benchmark::kMillisecond);

// A thousand markers of which 40 are in view may cost 1.3 times the frame of these 40 alone.
void MapFullOfMarkers(benchmark::State& state) {
  Town town;
  std::vector<double> few, many;
  for (auto _ : state)
    for (auto [count, frames] : {std::pair(40, &few), {1000, &many}}) {
      town.ShowSights(count);
      for (double time : town.Drag({40, 40}, 120)) frames->push_back(time);
    }
  state.counters["ms_40"] = Share(few, 0.5);
  state.counters["ms_1000"] = Share(many, 0.5);
  state.counters["ratio"] = Share(many, 0.5) / Share(few, 0.5);
}
BENCHMARK(MapFullOfMarkers)->Iterations(3)->Unit(benchmark::kMillisecond);

// A route of a thousand curve points may cost 2 ms a frame.
void MapWithRoute(benchmark::State& state) {
  Town town;
  std::string route;
  for (int i = 0; i <= 100; ++i) route += fmt::format("{},{}|", i * 3 - 150, 150 * std::sin(i * 0.3));
  std::vector<double> without, with;
  for (auto _ : state) {
    MapRound::Instance->DrawRouteLine("0,0", 0, 1);
    for (double time : town.Drag({40, 40}, 120)) without.push_back(time);
    MapRound::Instance->DrawRouteLine(route, 0, 1);
    for (double time : town.Drag({40, 40}, 120)) with.push_back(time);
  }
  state.counters["ms_without"] = Share(without, 0.5);
  state.counters["ms_with"] = Share(with, 0.5);
  state.counters["more_ms"] = Share(with, 0.5) - Share(without, 0.5);
}
BENCHMARK(MapWithRoute)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace citywalk
