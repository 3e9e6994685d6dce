/*
 * Mixes the voices being played into the sound card's stream. Play puts a voice in two lists:
 * started_ for the host's side, and voices_ for the callback, which decodes and adds up samples on
 * the card's thread. Poll drops finished voices, closes the device after ten quiet seconds and
 * opens it again when something sounds.
 */
#include "host/media/speakers.hpp"

#include <SDL2/SDL.h>

#include "host/base/log.hpp"

namespace citywalk {
namespace {
Speakers* heard = nullptr;
}

Voice::Voice(SharedMedia media, double from, float volume, bool loop)
    : Volume(volume), Loop(loop), track_(std::move(media)) {
  if (from > 0) track_.Seek(from);
}

void Voice::add(std::span<float> samples) {
  read_.resize(samples.size());
  std::size_t count = track_.Read(read_);
  // With 2048 floats wanted and 500 left, the other 1548 come from the start. A short sound may go
  // round several times in one call.
  while (Loop && count < read_.size()) {
    track_.Seek(0);
    std::size_t more = track_.Read(std::span(read_).subspan(count));
    // A medium that decodes to nothing would keep the card's thread here forever.
    if (more == 0) break;
    count += more;
  }
  float volume = Volume;
  for (std::size_t i = 0; i < count; ++i) samples[i] += read_[i] * volume;
  // Only a voice that has run out falls short, as a looping one was filled up above.
  if (count < read_.size()) Stopped = true;
}

Speakers::Speakers() {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) open();
  if (device_ == 0) {
    LogInfo("no sound card: {}", SDL_GetError());
    // heard stays null, so Play gives no voice and playback goes on in silence.
    return;
  }
  heard = this;
  host().Arrivals.Add(*this);
}

Speakers::~Speakers() {
  if (heard == this) heard = nullptr;
  close();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Speakers::open() {
  // No callback runs while the device is closed, so no lock is needed. Assigning instead of adding
  // keeps voices that Play put in both lists from sounding twice.
  voices_ = started_;
  SDL_AudioSpec wanted{};
  wanted.freq = SoundTrack::kRate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;
  wanted.callback = fill;
  wanted.userdata = this;
  // No changes to the format are allowed, so SDL converts for the card and fill can count on
  // stereo floats at the rate of SoundTrack.
  device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (device_ != 0) SDL_PauseAudioDevice(device_, 0);
}

void Speakers::close() {
  if (device_ != 0) SDL_CloseAudioDevice(std::exchange(device_, 0));
}

bool Speakers::Poll() {
  constexpr double kRest = 10;
  std::erase_if(started_, [](auto& voice) { return voice->Stopped.load(); });
  bool sounds = std::ranges::any_of(started_, [](auto& voice) { return !voice->Paused; });
  double now = host().Clock.Now();
  if (sounds) heard_ = now;
  // After a last sound at 20 s, the first Poll past 30 s closes the device.
  if (now - heard_ > kRest) close();
  if (!sounds || device_ != 0) return false;
  // After a failure the next try waits ten seconds, instead of coming with each Poll.
  if (now >= next_try_) {
    open();
    next_try_ = now + kRest;
  }
  if (device_ == 0) passUnheard();
  return false;
}

// The card is gone. What was to be heard now isn't heard later.
void Speakers::passUnheard() {
  for (auto& voice : started_)
    if (!voice->Paused && !voice->Loop) voice->Stopped = true;
}

std::shared_ptr<Voice> Speakers::Play(const SharedMedia& media, double from, float volume, bool loop) {
  if (!heard || !media->HasSound()) return nullptr;
  auto voice = std::make_shared<Voice>(media, from, volume, loop);
  heard->started_.push_back(voice);
  // Keeps the callback out while the list that it walks through may move in memory.
  SDL_LockAudioDevice(heard->device_);
  heard->voices_.push_back(voice);
  SDL_UnlockAudioDevice(heard->device_);
  return voice;
}

long Speakers::Playing() const {
  return std::ranges::count_if(started_, [](auto& voice) { return !voice->Stopped; });
}

// On the sound card's own thread.
void Speakers::fill(void* self, std::uint8_t* to, int bytes) {
  std::span samples(reinterpret_cast<float*>(to), static_cast<std::size_t>(bytes) / sizeof(float));
  // Voices add to what is there, so the buffer must start silent.
  std::ranges::fill(samples, 0.0f);
  auto& voices = static_cast<Speakers*>(self)->voices_;
  for (auto& voice : voices)
    if (!voice->Paused && !voice->Stopped) voice->add(samples);
  std::erase_if(voices, [](auto& voice) { return voice->Stopped.load(); });
  // Only the sum is limited: 0.8 and 0.7 make 1.5, which becomes 1.
  for (float& sample : samples) sample = std::clamp(sample, -1.0f, 1.0f);
}

}  // namespace citywalk
