/*
 * Plays one sound at a time on the node's SoundSource, from the app's bundles or downloaded from
 * the resource server. PlayAudio and PlayMusic load first and then call start, unless requests_
 * shows that a newer request or a Stop came in between. After that tellEnd watches the source and
 * calls back when the sound is over, with PauseMusic telling an end from an interruption.
 */
#include "framework/audio_helper.hpp"

#include "assets/resource_service.hpp"
#include "framework/audio_manager.hpp"
#include "framework/bus_names.hpp"
#include "framework/event_records.hpp"
#include "framework/setting_service.hpp"
#include "host/http.hpp"
#include "host/log.hpp"
#include "net/url_helper.hpp"

namespace citywalk {
HOST_COMPONENT(AudioHelper);

void AudioHelper::OnEnable() {
  // The playing methods use this source unchecked, so OnEnable has to come before them.
  mAudioSource = node().GetOrAdd<SoundSource>();
  if (!SettingService::Instance) return;
  audioMusicVolume = SettingService::Instance->MusicVolume();
  audioAudioVolume = SettingService::Instance->AudioVolume();
  audioBackMusicVolume = SettingService::Instance->BackMusicVolume();
}

void AudioHelper::Loaded() {
  Core::Instance->AddObserver(NotificationName::UpdateSetting, {this, &AudioHelper::SetSettingValue});
}

Task<SharedMedia> AudioHelper::load(std::string name, bool network) {
  if (!network) co_return co_await ResourceService::Instance->LoadAudioClipAsync(name);
  if (auto known = dictAudio.find(name); known != dictAudio.end()) co_return known->second;
  HttpReply reply = co_await host().Http.Send({.Address = UrlHelper::GetResourceSeverUrl() + name});
  SharedMedia clip;
  if (reply.Ok()) Guard(name.c_str(), [&] { clip = Media::Read(name, std::move(reply.Body)); });
  // Only downloads that could be read are remembered, so a failed one is tried again next time.
  if (clip) dictAudio[name] = clip;
  co_return clip;
}

Task<> AudioHelper::PlayAudio(std::string audioClipName, bool network, Callback<> callback) {
  // If A waits as request 1 and B starts as 2, A finds that 1 is no longer current and ends
  // without playing or calling back.
  int request = ++requests_;
  SharedMedia clip = co_await load(audioClipName, network);
  if (request == requests_)
    start(std::move(clip), audioClipName, audioAudioVolume, true, std::move(callback));
}

Task<> AudioHelper::PlayMusic(std::string audioClipName, bool network, bool loop, bool play,
                              Callback<> callback) {
  Stop();
  // Stop has just raised the number, so this request already has one of its own.
  int request = requests_;
  SharedMedia clip = co_await load(audioClipName, network);
  if (request != requests_ || !clip) co_return;
  SetLoop(loop);
  start(std::move(clip), audioClipName, audioMusicVolume, play, std::move(callback));
}

void AudioHelper::start(SharedMedia clip, std::string name, float volume, bool play, Callback<> callback) {
  mAudioSource->SetMedia(std::move(clip));
  clipName_ = std::move(name);
  SetVolumn(volume);
  if (play) mAudioSource->Play();
  // Cleared before tellEnd begins, because Stop in PlayMusic has set it and the callback would be
  // held back.
  PauseMusic = false;
  tellEnd(std::move(callback));
}

Task<> AudioHelper::tellEnd(Callback<> callback) {
  if (!callback) co_return;
  SharedMedia clip = mAudioSource->GetMedia();
  // Gives the source a frame to begin, before silence is taken for the end.
  co_await NextFrame();
  // The clip is compared too, so that the wait for an old sound ends when a new one plays on the
  // same source.
  co_await Until([this, clip] { return !IsPlaying() || mAudioSource->GetMedia() != clip; });
  // Pause and Stop also silence the source, but they set PauseMusic and so suppress the callback.
  if (!PauseMusic) callback();
}

bool AudioHelper::PlayAgain(Callback<> callback) {
  if (!mAudioSource->GetMedia()) return false;
  // Stops the source directly: this class's own Stop would also raise requests_ and drop a load
  // that is still under way.
  mAudioSource->Stop();
  mAudioSource->Play();
  PauseMusic = false;
  tellEnd(std::move(callback));
  return true;
}

void AudioHelper::PlayAfterPause(Callback<> callback) {
  if (!mAudioSource->GetMedia()) return;
  SetVolumn(isMusic() ? audioMusicVolume : audioAudioVolume);
  mAudioSource->Play();
  PauseMusic = false;
  tellEnd(std::move(callback));
}

void AudioHelper::Pause() {
  PauseMusic = true;
  mAudioSource->Pause();
}

void AudioHelper::Stop() {
  // Makes a load that is still under way outdated, so that it can't start playing after the stop.
  ++requests_;
  PauseMusic = true;
  mAudioSource->Stop();
}

// Silent at 4 of 10 seconds is paused, at 10 of 10 it is over. A clip that was set but not started
// counts as paused too.
bool AudioHelper::IsPause() const { return mAudioSource->GetMedia() && !IsPlaying() && Time() < Length(); }

bool AudioHelper::isMusic() const {
  return SoundType == AudioHelperType::Music || SoundType == AudioHelperType::IntelligentAudio;
}

void AudioHelper::SetSettingValue(const Args& cmdArgs) {
  auto type = cmdArgs.Get<SettingType>(0);
  float value = cmdArgs.Get<float>(1);
  if (type == SettingType::Music && isMusic()) {
    // The value is stored as well as applied, so that the next start uses it.
    SetVolumn(audioMusicVolume = value);
    AudioManager::Instance().MobileAudioInterface->SetVolume(audioAudioVolume);
  } else if (type == SettingType::Voice && SoundType == AudioHelperType::Audio) {
    SetVolumn(audioAudioVolume = value);
  } else if (type == SettingType::BackMusic) {
    SetVolumn(audioBackMusicVolume = value);
  }
}

}  // namespace citywalk
