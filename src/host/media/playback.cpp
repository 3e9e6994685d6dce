/*
 * Keeps the time of a sound or film and moves it on by the host's clock, with a voice in the
 * speakers running alongside. Play, Pause, Stop and SetTime change that state, and OnUpdate
 * advances it, shows the moment and reports progress and end. Load opens its medium on a worker
 * and gives up its result if playback was stopped meanwhile.
 */
#include "host/media/playback.hpp"

#include "host/base/log.hpp"
#include "host/host.hpp"
#include "host/net/http.hpp"
#include "host/tasks/workers.hpp"

namespace citywalk {

HOST_COMPONENT(SoundSource);

namespace {

// A film or sound from a server. Its file goes with the last who plays it; what a crash left is written over.
struct Fetched {
  Fetched() {
    static int number = 0;
    File = host().DataFolder / "Played" / std::to_string(++number);
  }
  ~Fetched() {
    std::error_code none;
    std::filesystem::remove(File, none);
  }
  std::filesystem::path File;
  SharedMedia Medium;
};

}  // namespace

void Playback::SetMedia(SharedMedia media) {
  Stop();
  media_ = std::move(media);
  mediaChanged();
}

Task<bool> Playback::Load(std::string address) {
  SetMedia(nullptr);
  // Each Stop raises loads_, and SetMedia and Load call Stop. A load that finds another number on
  // its return was overtaken and must not replace the newer medium.
  int load = loads_;
  try {
    SharedMedia media;
    if (address.starts_with("http")) {
      auto fetched = std::make_shared<Fetched>();
      HttpReply reply =
          co_await host().Http.Send({.Address = address, .Largest = kLargestFilm, .File = fetched->File});
      if (!reply.Ok()) throw MediaError("it can't be fetched: " + reply.Error);
      fetched->Medium = co_await host().Workers.Run([file = fetched->File] { return Media::Open(file); });
      // Points to the medium but shares ownership of the Fetched, so the file is removed only when
      // the last holder lets go.
      media = {fetched, fetched->Medium.get()};
    } else {
      media = co_await host().Workers.Run([address] { return Media::Open(address); });
    }
    if (load != loads_) co_return false;
    SetMedia(std::move(media));
    co_return true;
  } catch (const MediaError& error) {
    LogError("{}: {}", address, error.what());
  }
  co_return false;
}

void Playback::Play() {
  if (playing_) return;
  // At the end it starts over; after a pause it goes on.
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
  // A voice can't be moved to another time, so a new one starts there.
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
    // Keeps what ran over: at a length of 10, 10.02 goes on at 0.02. The voice repeats by itself
    // and isn't started again.
    time_ = std::fmod(time_, length);
    show(time_);
  } else if (over) {
    // The voice isn't hushed: its last sounds are still on their way.
    voice_.reset();
    playing_ = false;
    time_ = length;
  }
  // Without a medium the length is 0, and there is no share to report.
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
