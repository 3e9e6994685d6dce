#include "app/guide/audio/page_audio.hpp"

#include "app/guide/audio/audio_service.hpp"
#include "app/lines/service/line_service.hpp"
#include "framework/device/audio_manager.hpp"

namespace citywalk {

Task<> PlayPageAudio(TriggerInfo page, Callback<> ended) {
  co_await LineService::Instance->ProcessAst(page.letter_url, page.duration);
  if (!ended.Expired())
    AudioManager::Instance().MobileAudioInterface->PlayMobileAudio(true, page.audio, ended);
}

}  // namespace citywalk
