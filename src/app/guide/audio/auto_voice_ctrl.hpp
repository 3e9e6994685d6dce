#pragma once
#include "app/town/records/guide_audio.hpp"
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

// "AutoVoiceCtrl": what is heard along the chosen line, and who speaks right now.
class AutoVoiceCtrl : public ControllerBase {
 public:
  inline static Ref<AutoVoiceCtrl> Instance;
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;

  Task<std::optional<TourismLineAudio>> GetTourismLineAudio(int lineId);
  std::optional<TourismLineAudio> tourismLineAudios;  // as they came last

  void OnCreate() override;
};

}  // namespace citywalk
