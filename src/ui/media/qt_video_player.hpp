#pragma once
#include "framework/screens/base_component.hpp"
#include "host/controls/slider.hpp"
#include "host/media/video_player.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// With UserDefine the visitor seeks.
enum class PlayerState { None = 0, Playing = 1, Pause = 2, PlayEnd = 3, UserDefine = 4 };
enum class ScreenMode { VerticalFull = 0, HorizontalFull = 1, Default = 2 };

// On the handle of a slider: tells how a finger holds the slider.
class QtVideoPlayerSilderItem : public Component {
 public:
  Callback<> OnDragStartHandle, OnDragHandle, OnDragEndHandle;  // the second in each frame between the others
  Ref<Node> _parent;  // the slider; the one around it when none is set
  FIELDS(QtVideoPlayerSilderItem, Component, _parent)

  void OnCreate() override;
  void OnUpdate() override;

 private:
  bool held_ = false;
};

// A film with its controls: play, pause, close, time and a bar that seeks. They hide while nobody touches
// them.
//
//   player->SetVideoUrl(address);
//   player->Play();
class QtVideoPlayer : public Component {
 public:
  // What to play; it waits for Play
  void SetVideoUrl(const std::string& url) { load(url); }
  void SetUrl(const std::string& url);  // delivered with the app
  void SetVideoClip(SharedMedia clip);
  void Release();

  void Play();
  void Pause_OnClick(Node* = nullptr);
  void Play_OnClick(Node* = nullptr);
  void Close_OnClick(Node* = nullptr);
  void FullScreenBtn_OnClick(bool isActive) { OnPlayerFull(isActive), fill(isActive, isActive ? -90 : 0); }
  void VerticalFullPlay(bool isActive) { fill(isActive, 0); }

  Ref<VideoPlayer> mVideoPlayer;  // on the same node
  PlayerState State() const { return videoState_; }
  std::optional<double> GetVideoLength() const;
  static std::string TimeText(double seconds);  // minutes, also beyond an hour, and seconds

  Event<PlayerState> OnPlayerStateChanged;
  Event<bool> OnPlayerFull;
  Callback<> CancleFullScreen;

  citywalk::ScreenMode ScreenMode = ScreenMode::VerticalFull;
  float Size = 1;
  Ref<Node> StartVideoPos, VideoFullStartPos;  // where it returns to

  void OnCreate() override;
  void OnLateUpdate() override;

 private:
  Task<> load(std::string url);
  void changeSource();
  void prepared();
  void ended();
  void fill(bool isActive, float turn);
  void show(PlayerState state);
  void seekStart();
  void seek();
  void seekEnd();
  void showTime();

  Ref<Node> bg, buttons, pause, playMask, playBtn, closeBtn, handle, videoCanvas;
  Ref<Label> currentTime, maxTime;
  Ref<Slider> progressBar;
  FIELDS(QtVideoPlayer, Component, Size, StartVideoPos, VideoFullStartPos, bg, buttons, pause, playMask,
         playBtn, closeBtn, handle, videoCanvas, currentTime, maxTime, progressBar)
  PlayerState videoState_ = PlayerState::None;
  double interal_ = 0;  // since the last touch
};

}  // namespace citywalk
