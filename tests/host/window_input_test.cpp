#include "host/input/window_input.hpp"

#include <SDL2/SDL.h>

#include "fixture.hpp"

namespace citywalk {
namespace {

class WindowInputTest : public HostTest {
 protected:
  void Finger(SDL_EventType type, long long id, float x, float y) {
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = id;
    event.tfinger.x = x;
    event.tfinger.y = y;
    window.Take(event);
  }
  WindowInput window{nullptr};
};

TEST_F(WindowInputTest, FingersAreNumberedFromTheFirstAndPointsAreTheCanvas) {
  Finger(SDL_FINGERDOWN, 77123, 0, 0);
  Finger(SDL_FINGERDOWN, 9, 1, 0.5f);
  Frames();
  EXPECT_EQ(Stage.Input.Fingers(), (std::vector<glm::vec2>{{-375, 667}, {375, 0}}));
  EXPECT_TRUE(Stage.Input.WentDown());
  Finger(SDL_FINGERUP, 77123, 0, 0);
  Finger(SDL_FINGERDOWN, 12, 0.5f, 0.5f);
  Frames();
  EXPECT_EQ(Stage.Input.Fingers(), (std::vector<glm::vec2>{{375, 0}, {0, 0}}));
}

}  // namespace
}  // namespace citywalk
