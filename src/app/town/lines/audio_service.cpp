#include "app/town/lines/audio_service.hpp"

#include "net/rest_service.hpp"

namespace citywalk {
HOST_COMPONENT(AudioService);

Task<std::optional<TourismLineAudio>> AudioService::GetTourismLineAudio(int id) {
  return RestService::Instance->Value<std::optional<TourismLineAudio>>(
      "/audio/tourism-line-audio",
      {.Parameters = {{"user_line_id", std::to_string(id)}}, .Message = false, .Cache = true});
}

Task<std::vector<GpsAudio>> AudioService::GetGPSAudio(GpsAudioType type) {
  co_return std::vector<GpsAudio>();
}

}  // namespace citywalk
