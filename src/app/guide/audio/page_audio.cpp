#include "app/guide/audio/page_audio.hpp"

#include "app/guide/station/route_station_ctrl.hpp"
#include "app/lines/service/line_service.hpp"
#include "framework/device/audio_manager.hpp"

namespace citywalk {

Task<> PlayPageAudio(Scope&, std::string audio, std::string captions, std::string duration,
                     Callback<> ended) {
  if (audio.empty()) co_return;
  RouteStationCtrl::Instance->ClearAudio();
  co_await LineService::Instance->ProcessAst(captions, duration);
  AudioManager::Instance().MobileAudioInterface->PlayMobileAudio(true, audio, ended);
}

}  // namespace citywalk
