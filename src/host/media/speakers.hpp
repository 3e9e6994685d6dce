#pragma once
#include <atomic>

#include "host/host.hpp"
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

// The sound card. While there is none, all sounds run by the clock just the same, in silence. It wakes the
// processor 45 times a second, so it's open only while something is heard, and a little longer.
class Speakers : public Outside {
 public:
  Speakers();
  ~Speakers() override;

  // Null when nobody would hear it.
  static std::shared_ptr<Voice> Play(const SharedMedia& media, double from, float volume, bool loop);
  long Playing() const;
  bool Open() const { return device_ != 0; }

  bool Poll() override;

 private:
  void open();
  void close();
  void passUnheard();
  static void fill(void* self, std::uint8_t* to, int bytes);

  unsigned device_ = 0;
  double heard_ = host().Clock.Now();  // when there was the last sound
  double next_try_ = 0;                // to open a card
  std::vector<std::shared_ptr<Voice>> started_;
  std::vector<std::shared_ptr<Voice>> voices_;  // the same ones, for the open card's own thread
};

}  // namespace citywalk
