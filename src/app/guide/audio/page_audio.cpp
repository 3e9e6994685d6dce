#include "app/guide/audio/page_audio.hpp"

#include "app/guide/station/route_station_ctrl.hpp"
#include "app/lines/service/line_service.hpp"
#include "framework/device/audio_manager.hpp"

namespace citywalk {

Task<> PlayPageAudio(Scope&, TriggerInfo page, Callback<> ended) {
  if (page.audio.empty()) co_return;
  RouteStationCtrl::Instance->ClearAudio();
  co_await LineService::Instance->ProcessAst(page.letter_url, page.duration);
  AudioManager::Instance().MobileAudioInterface->PlayMobileAudio(true, page.audio, ended);
}

}  // namespace citywalk
