#pragma once
#include "framework/device/audio_helper.hpp"
#include "framework/device/mobile_audio_interface.hpp"
#include "framework/kernel/base_manager.hpp"
#include "framework/kernel/timer.hpp"
#include "host/base/ordered_map.hpp"
#include "host/input/pointer.hpp"

namespace citywalk {

// The app's short sounds and its music. Long guide audio is played by its MobileAudioInterface.
//
//   AudioManager::Instance().PlayAudio("click");
class AudioManager : public BaseManager<AudioManager> {
 public:
  // Effects, each on a channel of its own: sounds of the app by name, with `network` of the server by path.
  // The callback hears of the end.
  AudioHelper* PlayAudio(const std::string& audioClipName, bool network = false, Callback<> callback = {});

  // Music, one piece at a time. `continute` goes on with a piece that was paused; without `bPlay` it is only
  // made ready.
  AudioHelper* PlayMusic(const std::string& audioClipName, bool netWork, bool continute = false,
                         bool loop = true, Callback<> callback = {}, bool bPlay = true);
  AudioHelper* PauseMusic();

  // Either, by name; null when there is none
  AudioHelper* IsExist(const std::string& audioClipName) const;
  AudioHelper* PauseAudio(const std::string& audioClipName);
  AudioHelper* StopAudio(const std::string& audioClipName);
  AudioHelper* ContinuteAudio(const std::string& audioClipName, Callback<> callback = {});

  // The map's background music, which has none at present
  AudioHelper* AddBackMusicHelper(const std::string& audioClipName);
  AudioHelper* PlayBackGroundMusic() { return nullptr; }
  void PauseBackMusic() {}
  void CloseBackMusic() { StopAudio(BACK_MUSIC_NAME); }
  void AutoCloseBackMusic();  // after a minute
  void RemoveTimer();         // not by itself then

  // What the two above play on: made when it's missing
  AudioHelper& AddAudioHelper(const std::string& audioClipName);
  AudioHelper& AddMusicHelper(const std::string& audioClipName);

  Ref<AudioHelper> MusicHelper;
  Ref<citywalk::MobileAudioInterface> MobileAudioInterface;
  void InitializeMobileAudio();

  // What the phone tells
  void MobileAudioStart() {}
  void MobileAudioEnd() { MobileAudioInterface->CompleteAudio(); }
  void MobileAudioProgress(const std::string& progress);  // in percent
  void MobileAudioVolume(const std::string& valume);
  void WeChatRequestToken(const std::string& code);  // the record itself, as JSON
  void GetWeChatToken(const std::string& result);
  void JumpWechatAbnormal();

  void OnCreate() override;

 private:
  static constexpr std::size_t OverflowNum = 10;
  static constexpr const char* BACK_MUSIC_NAME = "Mapbackground";
  void removeIdle();
  void listen();

  OrderedMap<std::string, Ref<AudioHelper>> audioHelpers_;
  Ref<AudioHelper> audioHelper_;  // the newest effect
  Ref<Timer> timer_;
};

// Marks a node that sound comes from.
class AudioStream : public Component {};

// On a control: a tap there is heard.
class SoundPlayOnClick : public Component, public PointerHandler {
 public:
  void OnPointerClick(const PointerEvent&) override;

 private:
  std::string audioClipName = "click";
  FIELDS(SoundPlayOnClick, Component, audioClipName)
};

// Plays long guide audio; none before the app has its sounds.
inline MobileAudioInterface* Player() { return AudioManager::Instance().MobileAudioInterface; }

}  // namespace citywalk
