#include "framework/screens/on_tap.hpp"

#include "framework/device/audio_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"

namespace citywalk {

void OnTap(Component& owner, Node& control, Callback<> action, const std::string& sound) {
  EventTriggerListener::Get(control).OnClick.Add(&owner, [action, sound](Node*) {
    if (!sound.empty()) AudioManager::Instance().PlayAudio(sound);
    action();
  });
}

}  // namespace citywalk
