#pragma once
#include <map>

#include "host/input/input.hpp"

union SDL_Event;
struct SDL_Window;

namespace citywalk {

// Hands the window's mouse, fingers, keys and input method on to the app. The stage's root fills the window.
// With Ctrl held, the mouse pinches: two fingers beside it, that go apart as it moves up or right. Its right
// button and the arrow keys turn the phone while somebody looks through it.
class WindowInput {
 public:
  explicit WindowInput(SDL_Window* window) : window_(window) {}
  void Take(const SDL_Event& event);
  void Frame();  // turns the input method on and off, and the phone as far as the arrow keys are held

 private:
  glm::vec2 mouseAt(int x, int y) const;
  int fingerOf(long long id);
  void pressMouse(glm::vec2 at, int button);
  void moveMouse(glm::vec2 at);
  void releaseMouse(glm::vec2 at, int button);
  void takeArrowKeys();
  void pinch(glm::vec2 at, void (*what)(int finger, glm::vec2 place));

  SDL_Window* window_;
  std::map<long long, int> fingers_;
  int button_ = 0;  // the one that went down first
  bool pinching_ = false;
  glm::vec2 pinched_at_{0}, turned_at_{0};
  std::optional<Rect> keyboard_;
};

}  // namespace citywalk
