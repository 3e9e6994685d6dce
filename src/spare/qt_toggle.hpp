#pragma once
#include "host/controls/toggle.hpp"
#include "host/drawing/graphic.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// Beside a toggle: shows its state in a way of its own, from the start and at each change.
class ToggleLook : public Component {
 public:
  void OnCreate() override;

 protected:
  virtual void show(bool on) = 0;
  citywalk::Toggle* toggle() const { return Get<citywalk::Toggle>(); }
  bool follows_ = false;
  void follow();
};

class QtToggleBold : public ToggleLook {
 public:
  Ref<Label> TargetText;
  bool IsFontStyle = false, IsColor = false, IsFontSize = false;
  Color _normalColor{0, 0, 0}, _chooseColor{0, 0, 0};
  float normalSize = 32, chooseSize = 32;
  FIELDS(QtToggleBold, Component, TargetText, IsFontStyle, IsColor, IsFontSize, _normalColor, _chooseColor,
         normalSize, chooseSize)

 protected:
  void show(bool on) override;
};

class QtToggleColor : public ToggleLook {
 public:
  Color activeColor, deactiveColor;
  Ref<Graphic> target, image;
  FIELDS(QtToggleColor, Component, activeColor, deactiveColor, target, image)

 protected:
  void show(bool on) override;
};

class QtToggleObjects : public ToggleLook {
 public:
  void DoToggle(bool state) { show(state); }
  void DoToggle();
  bool GetToggleOn() const { return toggle() && toggle()->IsOn(); }
  static void Set(Node* go, bool state) {
    if (go) go->SetActive(state);
  }

  std::vector<Ref<Node>> _active, _deactive;  // shown while on, while off
  Ref<Node> _normalState, _chooselState;      // the same by scale
  FIELDS(QtToggleObjects, Component, _active, _deactive, _normalState, _chooselState)

 protected:
  void show(bool on) override;
};

}  // namespace citywalk
