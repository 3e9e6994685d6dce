#pragma once
#include "host/event.hpp"
#include "host/fields.hpp"
#include "host/pointer.hpp"

namespace citywalk {

// How a control answers a finger and shows that it doesn't take any.
class Pressable : public Component, public PointerHandler {
 public:
  bool Interactable() const { return interactable; }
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
  Routine press(glm::vec2 at);
  void show(float share);

  bool interactable = true;
  bool pressed_ = false;
  float shown_ = 1;  // share of the node's own alpha
  FIELDS(Pressable, Component, interactable)
};

class Button : public Pressable {
 public:
  Event<> onClick;

 protected:
  void clicked() override { onClick(); }
};

}  // namespace citywalk
