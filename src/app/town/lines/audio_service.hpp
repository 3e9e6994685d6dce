#pragma once
#include <map>

#include "app/town/records/guide_audio.hpp"
#include "framework/kernel/service_manager.hpp"

namespace citywalk {

// What the audio guide plays, and what map and guide tell each other about it.
class AudioService : public ServiceBase {
 public:
  inline static Ref<AudioService> Instance;

  Task<std::optional<TourismLineAudio>> GetTourismLineAudio(int id);
  // None yet: the server has no audios of an area.
  Task<std::vector<GpsAudio>> GetGPSAudio(GpsAudioType type);

  std::map<std::string, float> AudioLengths;  // seconds, by the audio's address
  std::string AudioBtnHeadImgStr;             // of the guide who speaks in place of the line's own
};

}  // namespace citywalk
