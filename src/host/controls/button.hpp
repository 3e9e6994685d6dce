#pragma once
#include "host/base/color.hpp"
#include "host/base/event.hpp"
#include "host/data/fields.hpp"
#include "host/input/pointer.hpp"

namespace citywalk {

// How a control answers a finger and shows that it takes none. Without colours for it, its node turns paler.
class Pressable : public Component, public PointerHandler {
 public:
  void SetInteractable(bool value);

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent& event) override;
  void OnPointerExit(const PointerEvent& event) override;
  void OnEnable() override;
  void OnDisable() override;

 protected:
  virtual void clicked() = 0;

 private:
  enum class State { Normal, Pressed, Disabled };
  State atRest() const { return interactable ? State::Normal : State::Disabled; }
  Routine press(glm::vec2 at);
  void show(State state);

  bool interactable = true;
  std::optional<Color> pressedColor, disabledColor;  // of the node's own graphic
  std::optional<Color> normalColor;                  // remembered, for copies too
  FIELDS(Pressable, Component, interactable, pressedColor, disabledColor, normalColor)
  bool pressed_ = false;
};

class Button : public Pressable {
 public:
  Event<> onClick;
  FIELDS(Button, Pressable)

 protected:
  void clicked() override { onClick(); }
};

}  // namespace citywalk
