#pragma once
#include <atomic>

#include "host/media/media.hpp"

namespace citywalk {

// One sound on its way to the ear. Whoever lets go of it without stopping it lets it run out.
class Voice {
 public:
  Voice(SharedMedia media, double from, float volume, bool loop);

  std::atomic<float> Volume;
  std::atomic<bool> Loop;
  std::atomic<bool> Paused = false, Stopped = false;

 private:
  friend class Speakers;
  void add(std::span<float> samples);

  SoundTrack track_;
  std::vector<float> read_;
};

// The sound card. While there is none, all sounds run by the clock just the same, in silence.
class Speakers {
 public:
  Speakers();
  ~Speakers();

  // Null when nobody would hear it.
  static std::shared_ptr<Voice> Play(const SharedMedia& media, double from, float volume, bool loop);
  long Playing() const;

 private:
  static void fill(void* self, std::uint8_t* to, int bytes);

  unsigned device_ = 0;
  std::vector<std::shared_ptr<Voice>> voices_;
};

}  // namespace citywalk
