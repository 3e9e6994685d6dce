#include "host/input/window_input.hpp"

#include <SDL2/SDL.h>

#include "host/device/device.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"

namespace citywalk {
namespace {

constexpr int kPinchFingers[2] = {1000, 1001};

std::optional<Key> KeyOf(SDL_Keycode code) {
  switch (code) {
    case SDLK_LEFT:
      return Key::Left;
    case SDLK_RIGHT:
      return Key::Right;
    case SDLK_UP:
      return Key::Up;
    case SDLK_DOWN:
      return Key::Down;
    case SDLK_HOME:
      return Key::Home;
    case SDLK_END:
      return Key::End;
    case SDLK_AC_BACK:
      return Key::Back;
    case SDLK_KP_ENTER:
      return Key::Enter;
  }
  if (code & SDLK_SCANCODE_MASK) return {};
  return static_cast<Key>(code);
}

KeyEvent EventOf(const SDL_Keysym& key, Key code) {
  return {code, (key.mod & KMOD_SHIFT) != 0, (key.mod & KMOD_CTRL) != 0};
}

}  // namespace

glm::vec2 WindowInput::mouseAt(int x, int y) const {
  int width = 1, height = 1;
  SDL_GetWindowSize(window_, &width, &height);
  return host().Screen.FromWindow({(x + 0.5f) / width, (y + 0.5f) / height});
}

// The lowest free number, so that the first finger on the screen is 0.
int WindowInput::fingerOf(long long id) {
  if (auto known = fingers_.find(id); known != fingers_.end()) return known->second;
  int free = 0;
  while (std::ranges::any_of(fingers_, [&](auto& each) { return each.second == free; })) ++free;
  return fingers_[id] = free;
}

void WindowInput::Take(const SDL_Event& event) {
  Input& input = host().Input;
  auto at = [&] { return host().Screen.FromWindow({event.tfinger.x, event.tfinger.y}); };
  switch (event.type) {
    case SDL_FINGERDOWN:
      return input.Press(fingerOf(event.tfinger.fingerId), at());
    case SDL_FINGERMOTION:
      return input.Move(fingerOf(event.tfinger.fingerId), at());
    case SDL_FINGERUP:
      input.Release(fingerOf(event.tfinger.fingerId), at());
      fingers_.erase(event.tfinger.fingerId);
      return;
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.which == SDL_TOUCH_MOUSEID) return;
      return pressMouse(mouseAt(event.button.x, event.button.y), event.button.button);
    case SDL_MOUSEMOTION:
      if (event.motion.which == SDL_TOUCH_MOUSEID) return;
      return moveMouse(mouseAt(event.motion.x, event.motion.y));
    case SDL_MOUSEBUTTONUP:
      if (event.button.which == SDL_TOUCH_MOUSEID) return;
      return releaseMouse(mouseAt(event.button.x, event.button.y), event.button.button);
    case SDL_MOUSEWHEEL:
      return input.Wheel(mouseAt(event.wheel.mouseX, event.wheel.mouseY),
                         {event.wheel.preciseX, event.wheel.preciseY});
    case SDL_KEYDOWN:
      if (auto key = KeyOf(event.key.keysym.sym)) input.KeyDown(EventOf(event.key.keysym, *key));
      return;
    case SDL_KEYUP:
      if (auto key = KeyOf(event.key.keysym.sym)) input.KeyUp(EventOf(event.key.keysym, *key));
      return;
    case SDL_TEXTINPUT:
      return input.Type(event.text.text);
    case SDL_TEXTEDITING:
      return input.Compose(event.edit.text, event.edit.start);
  }
}

void WindowInput::pressMouse(glm::vec2 at, int button) {
  if (button_ != 0) return;
  button_ = button;
  pinched_at_ = turned_at_ = at;
  pinching_ = button == SDL_BUTTON_LEFT && (SDL_GetModState() & KMOD_CTRL);
  if (pinching_) return pinch(at, [](int finger, glm::vec2 place) { host().Input.Press(finger, place); });
  auto as = button == SDL_BUTTON_RIGHT    ? PointerButton::Right
            : button == SDL_BUTTON_MIDDLE ? PointerButton::Middle
                                          : PointerButton::Left;
  host().Input.Press(PointerEvent::kMouse, at, as);
}

void WindowInput::moveMouse(glm::vec2 at) {
  if (pinching_) return pinch(at, [](int finger, glm::vec2 place) { host().Input.Move(finger, place); });
  constexpr float kDegrees = 0.1f;  // for each unit of the mouse's way
  if (auto& attitude = host().Device.Attitude; button_ == SDL_BUTTON_RIGHT && attitude.Running())
    attitude.Turn((at - std::exchange(turned_at_, at)) * kDegrees);
  host().Input.Move(PointerEvent::kMouse, at);
}

void WindowInput::releaseMouse(glm::vec2 at, int button) {
  if (button != button_) return;
  button_ = 0;
  if (std::exchange(pinching_, false))
    return pinch(at, [](int finger, glm::vec2 place) { host().Input.Release(finger, place); });
  host().Input.Release(PointerEvent::kMouse, at);
}

void WindowInput::pinch(glm::vec2 at, void (*what)(int finger, glm::vec2 place)) {
  constexpr float kApart = 60, kLeast = 10;
  glm::vec2 way = at - pinched_at_;
  float half = std::max(kApart + way.x + way.y, kLeast);
  what(kPinchFingers[0], pinched_at_ - glm::vec2(half, 0));
  what(kPinchFingers[1], pinched_at_ + glm::vec2(half, 0));
}

// They turn the phone while somebody looks through it, and walk otherwise, ten times as fast as a visitor.
void WindowInput::takeArrowKeys() {
  constexpr float kDegreesPerSecond = 45, kMetresPerSecond = 12;
  const Uint8* held = SDL_GetKeyboardState(nullptr);
  glm::vec2 way(held[SDL_SCANCODE_RIGHT] - held[SDL_SCANCODE_LEFT],
                held[SDL_SCANCODE_UP] - held[SDL_SCANCODE_DOWN]);
  way *= host().Clock.Step();
  Device& phone = host().Device;
  if (phone.Attitude.Running()) return phone.Attitude.Turn(way * kDegreesPerSecond);
  phone.Location.Step(way * kMetresPerSecond);
}

void WindowInput::Frame() {
  const auto& wanted = host().Input.Keyboard();
  if (!wanted) takeArrowKeys();
  if (wanted == keyboard_) return;
  keyboard_ = wanted;
  if (!wanted) return SDL_StopTextInput();
  int width = 1, height = 1;
  SDL_GetWindowSize(window_, &width, &height);
  glm::vec2 window(width, height), low = host().Screen.ToWindow({wanted->Min.x, wanted->Max().y}) * window,
                                   high = host().Screen.ToWindow({wanted->Max().x, wanted->Min.y}) * window;
  SDL_Rect place{static_cast<int>(low.x), static_cast<int>(low.y), static_cast<int>(high.x - low.x) + 1,
                 static_cast<int>(high.y - low.y)};
  SDL_SetTextInputRect(&place);
  SDL_StartTextInput();
}

}  // namespace citywalk
