#include "host/controls/toggle.hpp"

namespace citywalk {

HOST_COMPONENT(Toggle);
HOST_COMPONENT(ToggleGroup);

void Toggle::OnCreate() {
  SetGroup(group);
  show();
}

void Toggle::SetGroup(ToggleGroup* value) {
  if (group) std::erase(group->toggles_, Ref<Toggle>(this));
  group = value;
  if (!group) return;
  std::erase_if(group->toggles_, [](auto& each) { return !each; });
  group->toggles_.emplace_back(this);
}

void Toggle::set(bool on, bool tell) {
  if (isOn == on) return;
  if (!on && group && !group->allowSwitchOff && group->On() == this) return;
  isOn = on;
  show();
  Ref<Toggle> self = this;
  if (on && group)
    for (auto& other : std::vector(group->toggles_))
      if (other && other != this && other->isOn) {
        other->isOn = false;
        other->show();
        if (tell) other->onValueChanged(false);
      }
  if (tell && self && isOn == on) onValueChanged(on);
}

void Toggle::show() {
  if (graphic) graphic->SetActive(isOn);
}

Toggle* ToggleGroup::On() const {
  for (auto& toggle : toggles_)
    if (toggle && toggle->isOn) return toggle;
  return nullptr;
}

void ToggleGroup::SetAllOff() {
  bool allowed = std::exchange(allowSwitchOff, true);
  for (auto& toggle : std::vector(toggles_))
    if (toggle) toggle->SetIsOn(false);
  allowSwitchOff = allowed;
}

}  // namespace citywalk
