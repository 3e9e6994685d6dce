#pragma once
#include "host/controls/button.hpp"
#include "host/data/fields.hpp"

namespace citywalk {

class ToggleGroup;

// On or off. A change fires the event, by finger as by code; an equal value doesn't.
class Toggle : public Pressable {
 public:
  bool IsOn() const { return isOn; }
  void SetIsOn(bool on) { set(on, true); }
  void SetIsOnSilently(bool on) { set(on, false); }
  Event<bool> onValueChanged;

  ToggleGroup* Group() const { return group; }
  void SetGroup(ToggleGroup* value);

  void OnCreate() override;

 protected:
  void clicked() override { SetIsOn(!isOn); }

 private:
  friend class ToggleGroup;
  void set(bool on, bool tell);
  void show();

  bool isOn = false;
  Ref<ToggleGroup> group;
  Ref<Node> graphic;  // shown while it is on
  FIELDS(Toggle, Pressable, isOn, group, graphic)
};

// At most one of its toggles is on; the last one goes off only when that is allowed.
class ToggleGroup : public Component {
 public:
  bool allowSwitchOff = false;
  FIELDS(ToggleGroup, Component, allowSwitchOff)

  Toggle* On() const;  // null when all are off
  void SetAllOff();    // whatever is allowed

 private:
  friend class Toggle;
  std::vector<Ref<Toggle>> toggles_;
};

}  // namespace citywalk
