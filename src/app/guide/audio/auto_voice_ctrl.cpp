#include "app/guide/audio/auto_voice_ctrl.hpp"

#include "app/map/location/location_manager.hpp"
#include "app/town/lines/audio_service.hpp"
#include "framework/kernel/bus_names.hpp"

namespace citywalk {
HOST_COMPONENT(AutoVoiceCtrl);

void AutoVoiceCtrl::OnCreate() {
  Instance = this;
  AddObserver(NotificationName::Line_Close, {this, [this](const Args&) {
                                               tourismLineAudios.reset();
                                               LocationManager::Instance().SetStop();
                                             }});
}

AnyValue AutoVoiceCtrl::ExecuteCommand(const std::string& command, const Args& args) {
  auto& voice = LocationManager::Instance();
  if (command == CmdName::Voice_IsPlaying)
    PostNotification(NotificationName::Voice_IsPlaying, {args.Get<bool>(0), tourismLineAudios});
  if (command == CmdName::PauseQueueAudio) voice.SetPause();
  if (command == CmdName::ContinuePlay) voice.SetContinue();
  if (command == CmdName::Voice_StopPlayAudio) voice.SetStop();
  return {};
}

Task<std::optional<TourismLineAudio>> AutoVoiceCtrl::GetTourismLineAudio(int lineId) {
  tourismLineAudios = co_await AudioService::Instance->GetTourismLineAudio(lineId);
  co_return tourismLineAudios;
}

}  // namespace citywalk
