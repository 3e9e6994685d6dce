#pragma once
#include <thread>

#include "app/map/levels/map_point_scale.hpp"
#include "app/map/location/map_service.hpp"
#include "app/map/route/map_round.hpp"
#include "app/map/screen/map_root_gui.hpp"
#include "app/town/area/map_pos_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "entered_app.hpp"
#include "framework/kernel/bus_names.hpp"
#include "host/input/input.hpp"

namespace citywalk {

// Processor time, since other programs run beside this one.
inline double Milliseconds() {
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

  // The times of so many frames.
  std::vector<double> Frames(int frames) {
    std::vector<double> times(frames);
    std::ranges::generate(times, [this] { return frame(); });
    return times;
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

}  // namespace citywalk
