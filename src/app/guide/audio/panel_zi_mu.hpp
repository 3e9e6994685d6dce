#pragma once
#include "app/guide/audio/captions.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// Subtitles of its own, for a story that is heard from the sheet of lines: each follows the one before, the
// last one stays. The sheet has it when `CoreSettings::ReZiMu` names the audio that they belong to.
class PanelZiMu : public Component {
 public:
  inline static Ref<PanelZiMu> Instance;
  void StartSrt();

  void OnCreate() override;
  void OnUpdate() override;

 private:
  void show(size_t line);

  std::string srt;  // as SubRip writes them
  Ref<Label> text;
  FIELDS(PanelZiMu, Component, srt, text)

  std::vector<Caption> lines_;
  size_t curLine_ = 0;
  float fSrt_ = 0;  // seconds since the start
};

}  // namespace citywalk
