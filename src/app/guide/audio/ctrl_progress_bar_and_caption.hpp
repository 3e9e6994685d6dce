#pragma once
#include "app/guide/audio/captions.hpp"
#include "host/drawing/image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// How far the guide's audio has come, its captions, and a pause. It follows whatever plays next once it has
// got that audio's captions, or none.
class CtrlProgressBarAndCaption : public Component {
 public:
  inline static Ref<CtrlProgressBarAndCaption> Instance;

  void SetStrAstStatic(const std::string& captions);  // a file's text; empty without captions
  bool HasCaptions() const { return !captions_.empty(); }
  float astLength = 59.967f;  // of the audio, in seconds

  void OnCreate() override;

 private:
  void onPress(float share);
  void changeCaption(const std::string& text);
  void showButtons();

  Ref<Image> progress, progressNoCaption;
  Ref<Node> play, pause, playNoCaption, pauseNoCaption;
  Ref<Label> caption;
  FIELDS(CtrlProgressBarAndCaption, Component, progress, progressNoCaption, play, pause, playNoCaption,
         pauseNoCaption, caption)

  std::vector<Caption> captions_;
  size_t next_ = 0;  // the caption that is shown next
};

}  // namespace citywalk
