#pragma once
#include "host/media/playback.hpp"

namespace citywalk {

// The player of long guide audio: one file of the resource server at a time, by its path there.
class MobileAudioInterface : public Component {
 public:
  inline static Ref<MobileAudioInterface> Instance;
  enum class Status { Null, Play, Pause };

  virtual void InitNativeAudio() = 0;  // once, before all else

  // The callback hears once of this file's end, unless another file or a reset comes before.
  virtual void PlayMobileAudio(bool isNetwork, const std::string& name, Callback<> callback) = 0;
  virtual void PauseMobileAudio() = 0;
  virtual void ContinueMobileAudio() = 0;
  virtual void StopMobileAudio() = 0;
  virtual void SetVolume(float value) = 0;
  virtual Status GetPlayStatus(const std::string& url) const = 0;  // Null: another file, or none
  virtual Status GetPlayStatus() const = 0;                        // of whatever there is

  // While a film runs the voice waits, also one that begins meanwhile.
  virtual void SetWaiting(bool waits) = 0;
  virtual bool Waits() const = 0;

  bool Failed = false;  // the last file couldn't be had, so nobody has heard it

  void CompleteAudio();
  void ResetCallBack();
  virtual void PauseCallBack() {}

  Event<> OnStatus;                       // something plays, pauses, goes on or has ended
  Callback<float> ProgressAudioCallBack;  // the share that is over, until a stop or reset
  Callback<> CompleteAudioCallBack;

  void OnCreate() override { Instance = this; }
};

// The player on the host's own sound.
class MobileAudioForDesktop : public MobileAudioInterface {
 public:
  void PlayMobileAudio(bool isNetwork, const std::string& name, Callback<> callback) override;
  void PauseMobileAudio() override;
  void ContinueMobileAudio() override;
  void StopMobileAudio() override;
  void SetVolume(float value) override { audioSource_->SetVolume(value); }
  Status GetPlayStatus(const std::string& url) const override {
    return url == audioName_ ? state_ : Status::Null;
  }
  Status GetPlayStatus() const override { return state_; }

  void SetWaiting(bool waits) override;
  bool Waits() const override { return waits_; }

  void InitNativeAudio() override;

 private:
  Task<> play(std::string name);
  void tellProgress(float share) { ProgressAudioCallBack(share); }
  void end();
  void setStatus(Status status);
  void speak();

  Ref<SoundSource> audioSource_;
  std::string audioName_;
  Status state_ = Status::Null;  // what the visitor wants, also while the file is on its way
  int plays_ = 0;
  bool waits_ = false;
};

}  // namespace citywalk
