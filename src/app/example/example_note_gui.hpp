#pragma once
#include "app/example/example_gui.hpp"
#include "host/controls/slider.hpp"
#include "host/media/playback.hpp"
#include "host/media/video_player.hpp"

namespace citywalk {

// A sample page of one thing: picture, audio guide, film and two questions.
class ExampleNoteGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override;

 private:
  void play();
  void onProgress(float share);
  void call();
  void start();

  Ref<RawImage> picture;
  Ref<Label> title, facts;
  Ref<SoundSource> guide;
  Ref<Slider> progress;
  Ref<Image> playIcon;
  Ref<VideoPlayer> film;
  FIELDS(ExampleNoteGui, BaseGui, picture, title, facts, guide, progress, playIcon, film)
  SharedNote note_;
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
