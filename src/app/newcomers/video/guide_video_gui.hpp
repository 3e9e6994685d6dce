#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/controls/slider.hpp"
#include "host/media/video_player.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The film that shows how the app works, over the whole screen. A finger on the picture or on the bar seeks,
// a tap pauses.
class GuideVideoGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override;
  void OnUpdate() override;
  void OnPause(bool paused) override;

  // For the controls that seek
  void SeekStart();
  void Seek(float share);
  void SeekEnd();
  float Share() const { return slider->Value(); }
  void PlayOrPause();

  static std::string TimeText(double seconds);  // minutes and seconds; full hours are left out

 private:
  void play();
  void askToSkip();
  void replay();
  void ended();
  void close();

  Ref<VideoPlayer> videoPlayer;
  Ref<Slider> slider;
  Ref<Label> txtTimer;
  Ref<Node> bgTimer, videoUIPanel, imgPause, imgEndCallBcak;
  FIELDS(GuideVideoGui, BaseGui, videoPlayer, slider, txtTimer, bgTimer, videoUIPanel, imgPause,
         imgEndCallBcak)
  bool seeking_ = false, played_ = false;  // played_: before the seek
};

// The picture as a control: a way as wide as the screen is the whole film.
class GuideVideoCtrl : public Component, public PointerHandler, public DragHandler {
 public:
  void OnPointerClick(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

 private:
  GuideVideoGui& film() const { return *node().GetInParents<GuideVideoGui>(); }

  float sliderSensitivity = 1;
  FIELDS(GuideVideoCtrl, Component, sliderSensitivity)
  std::optional<int> pointerId_;  // that seeks; others don't count
};

}  // namespace citywalk
