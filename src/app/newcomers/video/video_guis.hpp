#pragma once
#include "framework/screens/base_gui.hpp"
#include "ui/media/qt_video_player.hpp"

namespace citywalk {

// The film that shows the app at work. It is fetched once and then stays on the phone.
class VideoGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override;

 private:
  void OpenVideo();
  Task<> fetch(Scope& opening);

  Ref<QtVideoPlayer> qtVideoPlayer;
  FIELDS(VideoGui, BaseGui, qtVideoPlayer)
};

// The film before the first visit. Any touch ends it; then the area's map comes.
class FirstGuideGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearEnd() override;
  void OnUpdate() override;

 private:
  void CloseVideo();

  Ref<VideoPlayer> videoPlayer;
  FIELDS(FirstGuideGui, BaseGui, videoPlayer)
  double shown_ = 0;
};

// Beside a film: shows its picture as soon as there is one.
class VideoPlayerGui : public BaseComponent {
 public:
  void OnCreate() override;

 private:
  Ref<Node> pointVideoCanvas;
  FIELDS(VideoPlayerGui, BaseComponent, pointVideoCanvas)
};

}  // namespace citywalk
