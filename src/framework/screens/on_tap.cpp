#include "framework/screens/on_tap.hpp"

#include "framework/device/audio_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"

namespace citywalk {

namespace {

auto WithSound(Callback<> action, const std::string& sound) {
  return [action, sound](Node*) {
    if (!sound.empty()) AudioManager::Instance().PlayAudio(sound);
    action();
  };
}

}  // namespace

void OnTap(Component& owner, Node& control, Callback<> action, const std::string& sound) {
  EventTriggerListener::Get(control).OnClick.Add(&owner, WithSound(std::move(action), sound));
}

void OnRowTap(Component& owner, Node& row, Callback<> action, const std::string& sound) {
  EventTriggerListener::Get(row).OnClickCallback = {&owner, WithSound(std::move(action), sound)};
}

}  // namespace citywalk
