#pragma once
#include "host/base/event.hpp"
#include "host/data/fields.hpp"
#include "host/media/speakers.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// Plays a sound or film by the host's clock, so that a journey gives the same frames with and without a sound
// card. While the app is out of sight films and music rest; whoever tells something goes on.
class Playback : public Component {
 public:
  // What to play. Nothing at all ends at once.
  const SharedMedia& GetMedia() const { return media_; }
  void SetMedia(SharedMedia media);
  // From a file or a server's address. False when that failed, with a line in the log, or when it was
  // stopped.
  Task<bool> Load(std::string address);

  // Playing
  void Play();  // goes on where it paused
  void Pause();
  void Stop();
  bool IsPlaying() const { return playing_; }
  double Length() const { return media_ ? media_->Length() : 0; }
  double Time() const { return time_; }
  void SetTime(double seconds);
  float Volume() const { return volume; }
  void SetVolume(float value);
  bool Loop() const { return loop; }
  void SetLoop(bool value);

  Event<float> onProgress;  // every frame: the share that is over
  Event<> onEnd;            // it has played to its end

  void OnUpdate() override;
  void OnDisable() override { Pause(); }
  void OnPause(bool paused) override;

 protected:
  virtual void mediaChanged() {}
  virtual bool show(double) { return true; }   // this moment; false when nothing is left
  virtual bool rests() const { return true; }  // while the app is out of sight

 private:
  void speak();  // from this moment on
  void hush();

  float volume = 1;
  bool loop = false;
  FIELDS(Playback, Component, volume, loop)

  SharedMedia media_;
  std::shared_ptr<Voice> voice_;
  double time_ = 0;
  bool playing_ = false, away_ = false;
  int loads_ = 0;
};

class SoundSource : public Playback {
 public:
  bool IsMusic = false;

 protected:
  bool rests() const override { return IsMusic; }
};

}  // namespace citywalk
