#pragma once
#include "framework/device/audio_manager.hpp"
#include "framework/screens/base_component.hpp"
#include "host/drawing/image.hpp"

namespace citywalk {

// A page's button for its guide audio. Only members hear it.
class MusicPlayFrameGui : public BaseComponent {
 public:
  using BaseComponent::SetData;
  void SetData(const std::string& audio, int explore, int place, int type, bool isLoop, bool autoplay);
  void SetAudio(const std::string& audio);
  void OnMusicPause(Node*) { OnMusic(); }
  void OnMusic();
  void OnReset();
  void Stop() { AudioEndCallBack(); }
  void AudioEndCallBack();
  void OnProgress(float share);
  void PlacIcon(bool isplay);

  // What a member has last tapped, on whichever page
  inline static bool PlayState = false;
  inline static int PlayingExploreID = 0, PlayingPlaceID = 0, PlayingType = 0;

  Ref<Image> progress;
  Ref<Node> play, pause;  // shown while it isn't playing, while it is
  FIELDS(MusicPlayFrameGui, BaseComponent, progress, play, pause)

  void OnCreate() override;
  void OnDisable() override;

 private:
  void begin();

  std::string audioName_;
  int exploreId_ = 0, placeId_ = 0, type_ = 0;  // 0: of a point, 1: of a place
  bool autoPlay_ = false;
};

// The same for a figure; everybody hears it.
class FigureMusicPlay : public BaseComponent {
 public:
  using BaseComponent::SetData;
  void SetData(const std::string& audio);
  void OnMusicClick(Node*);
  void PlayAudio();
  void PauseAudio();
  void ContinuteAudio();
  void StopAudio();
  void StopPlay(const Args& args);  // unless the first says true
  void AudioEndBackcall();
  void OnProgress(float share);

  Ref<Image> _progress;
  Ref<Node> _play, _pause;  // shown while it is playing, while it isn't
  FIELDS(FigureMusicPlay, BaseComponent, _progress, _play, _pause)

  void OnCreate() override;

 private:
  void PlacIcon(bool isplay);
  std::string audioName_;
};

}  // namespace citywalk
