#include "framework/device/audio_helper.hpp"

#include "assets/asset_cache_service.hpp"
#include "assets/resource_service.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/event_records.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(AudioHelper);

namespace {

Task<SharedMedia> Load(const std::string& name, bool network) {
  return network ? AssetCacheService::Instance->LoadAudioAssetFromServer(name)
                 : ResourceService::Instance->LoadAudioClipAsync(name);
}

}  // namespace

void AudioHelper::OnEnable() {
  if (!mAudioSource) {
    mAudioSource = node().GetOrAdd<SoundSource>();
    mAudioSource->onProgress.Add(this, &AudioHelper::tellProgress);
  }
  if (!SettingService::Instance) return;
  audioMusicVolume_ = SettingService::Instance->MusicVolume();
  audioAudioVolume_ = SettingService::Instance->AudioVolume();
  audioBackMusicVolume_ = SettingService::Instance->BackMusicVolume();
}

void AudioHelper::Loaded() {
  Core::Instance->AddObserver(NotificationName::UpdateSetting, {this, &AudioHelper::SetSettingValue});
}

void AudioHelper::PlayAudio(const std::string& audioClipName, bool network, Callback<> callback) {
  loading_.Stop();
  loading_ = loadAudio(audioClipName, network, std::move(callback));
}

Task<> AudioHelper::loadAudio(std::string name, bool network, Callback<> callback) {
  SharedMedia clip = co_await Load(name, network);
  start(std::move(clip), std::move(name), audioAudioVolume_, true, std::move(callback));
}

void AudioHelper::PlayMusic(const std::string& audioClipName, bool network, bool loop, bool play,
                            Callback<> callback) {
  Stop();
  loading_ = loadMusic(audioClipName, network, loop, play, std::move(callback));
}

Task<> AudioHelper::loadMusic(std::string name, bool network, bool loop, bool play, Callback<> callback) {
  SharedMedia clip = co_await Load(name, network);
  if (!clip) co_return;
  SetLoop(loop);
  start(std::move(clip), std::move(name), audioMusicVolume_, play, std::move(callback));
}

void AudioHelper::PlayAudio(SharedMedia clip, Callback<> callback) {
  Stop();
  start(clip, clip ? clip->Name() : "", audioAudioVolume_, true, std::move(callback));
}

void AudioHelper::PlayMusic(SharedMedia clip, Callback<> callback) {
  Stop();
  start(clip, clip ? clip->Name() : "", audioMusicVolume_, true, std::move(callback));
}

void AudioHelper::start(SharedMedia clip, std::string name, float volume, bool play, Callback<> callback) {
  mAudioSource->IsMusic = SoundType == AudioHelperType::Music;
  mAudioSource->SetMedia(std::move(clip));
  clipName_ = std::move(name);
  SetVolumn(volume);
  if (play) mAudioSource->Play();
  PauseMusic_ = false;
  tellEnd(std::move(callback));
}

Task<> AudioHelper::tellEnd(Callback<> callback) {
  if (!callback) co_return;
  SharedMedia clip = mAudioSource->GetMedia();
  co_await NextFrame();
  co_await Until([this, clip] { return !IsPlaying() || mAudioSource->GetMedia() != clip; });
  if (!PauseMusic_) callback();
}

bool AudioHelper::PlayAgain(Callback<> callback) {
  if (!mAudioSource->GetMedia()) return false;
  mAudioSource->Stop();
  PlayAfterPause(std::move(callback));
  return true;
}

void AudioHelper::PlayAfterPause(Callback<> callback) {
  if (!mAudioSource->GetMedia()) return;
  SetVolumn(isMusic() ? audioMusicVolume_ : audioAudioVolume_);
  mAudioSource->Play();
  PauseMusic_ = false;
  tellEnd(std::move(callback));
}

void AudioHelper::Pause() {
  loading_.Stop();
  PauseMusic_ = true;
  mAudioSource->Pause();
}

void AudioHelper::Stop() {
  loading_.Stop();
  PauseMusic_ = true;
  mAudioSource->Stop();
}

bool AudioHelper::IsPause() const { return mAudioSource->GetMedia() && !IsPlaying() && Time() < Length(); }

bool AudioHelper::isMusic() const {
  return SoundType == AudioHelperType::Music || SoundType == AudioHelperType::IntelligentAudio;
}

void AudioHelper::SetSettingValue(const Args& cmdArgs) {
  auto type = cmdArgs.Get<SettingType>(0);
  float value = cmdArgs.Get<float>(1);
  if (type == SettingType::Music && isMusic()) {
    SetVolumn(audioMusicVolume_ = value);
  } else if (type == SettingType::Voice && SoundType == AudioHelperType::Audio) {
    SetVolumn(audioAudioVolume_ = value);
  } else if (type == SettingType::BackMusic) {
    SetVolumn(audioBackMusicVolume_ = value);
  }
}

}  // namespace citywalk
