#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/controls/slider.hpp"
#include "host/media/video_player.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The film that shows how the app is used. A finger across it, or on its bar, goes back and forth.
class GuideVideoGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearEnd() override;
  void Close() override;
  void OnUpdate() override;

  // For the finger: the film rests from one to the other
  void BeginSeek();
  void SeekTo(float share);
  void EndSeek();
  bool Seeking() const { return seeking_; }
  float Share() const { return slider->Value(); }
  void PlayOrPause();

 private:
  void skip();
  void ended();
  void replay();

  Ref<VideoPlayer> videoPlayer;
  Ref<Slider> slider;
  Ref<citywalk::Node> bgTimer, videoUIPanel, imgPause, imgEndCallBcak;
  Ref<Label> txtTimer;
  FIELDS(GuideVideoGui, BaseGui, videoPlayer, slider, bgTimer, videoUIPanel, imgPause, imgEndCallBcak,
         txtTimer)
  bool seeking_ = false, playedBefore_ = false;
};

// A finger anywhere on the film: a tap lets it rest, a drag seeks.
class GuideVideoCtrl : public Component, public PointerHandler, public DragHandler {
 public:
  void OnPointerClick(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

 private:
  Ref<GuideVideoGui> guideVideoGui;
  float sliderSensitivity = 1;
  FIELDS(GuideVideoCtrl, Component, guideVideoGui, sliderSensitivity)
  std::optional<int> pointerId;  // of the finger that seeks
  float startSliderValue = 0;
};

// A finger on the bar.
class GuideVideoSliderCtrl : public Component, public PointerHandler, public DragHandler {
 public:
  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;

 private:
  Ref<GuideVideoGui> guideVideoGui;
  FIELDS(GuideVideoSliderCtrl, Component, guideVideoGui)
};

}  // namespace citywalk
