#include "host/media/playback.hpp"

#include "host/base/log.hpp"
#include "host/host.hpp"
#include "host/net/http.hpp"
#include "host/tasks/workers.hpp"

namespace citywalk {

HOST_COMPONENT(SoundSource);

void Playback::SetMedia(SharedMedia media) {
  Stop();
  media_ = std::move(media);
  mediaChanged();
}

Task<bool> Playback::Load(std::string address) {
  SetMedia(nullptr);
  int load = loads_;
  try {
    SharedMedia media;
    if (address.starts_with("http")) {
      HttpReply reply =
          co_await host().Http.Send({.Address = address, .Longest = 3600, .Largest = kLargestFilm});
      if (load != loads_) co_return false;
      if (!reply.Ok()) throw MediaError(fmt::format("{} can't be fetched: {}", address, reply.Error));
      media = co_await host().Workers.Run([address, bytes = std::move(reply.Body)]() mutable {
        return Media::Read(address, std::move(bytes));
      });
    } else {
      media = co_await host().Workers.Run([address] { return Media::Open(address); });
    }
    if (load != loads_) co_return false;
    SetMedia(std::move(media));
    co_return true;
  } catch (const MediaError& error) {
    LogError("{}", error.what());
  }
  co_return false;
}

void Playback::Play() {
  if (playing_) return;
  if (time_ >= Length()) time_ = 0;
  playing_ = true;
  speak();
}

void Playback::Pause() {
  playing_ = false;
  hush();
}

// A load that is under way ends here too.
void Playback::Stop() {
  ++loads_;
  Pause();
  time_ = 0;
}

void Playback::SetTime(double seconds) {
  time_ = std::clamp(seconds, 0.0, Length());
  show(time_);
  if (playing_) speak();
}

void Playback::SetVolume(float value) {
  volume = value;
  if (voice_) voice_->Volume = value;
}

void Playback::SetLoop(bool value) {
  loop = value;
  if (voice_) voice_->Loop = value;
}

void Playback::OnUpdate() {
  if (!playing_ || (away_ && rests())) return;
  time_ += host().Clock.Step();
  double length = Length();
  bool over = !show(time_) || time_ >= length;
  if (over && loop && length > 0) {
    time_ = std::fmod(time_, length);
    show(time_);
  } else if (over) {
    // The voice isn't hushed: its last sounds are still on their way.
    voice_.reset();
    playing_ = false;
    time_ = length;
  }
  if (length > 0) onProgress(static_cast<float>(time_ / length));
  if (!playing_) onEnd();
}

void Playback::OnPause(bool paused) {
  away_ = paused;
  if (voice_) voice_->Paused = away_ && rests();
}

void Playback::speak() {
  hush();
  if (media_) voice_ = Speakers::Play(media_, time_, volume, loop);
  if (voice_) voice_->Paused = away_ && rests();
}

void Playback::hush() {
  if (auto voice = std::exchange(voice_, nullptr)) voice->Stopped = true;
}

}  // namespace citywalk
