#pragma once
#include <filesystem>
#include <glm/glm.hpp>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>

namespace citywalk {

class Picture;

struct MediaError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// A sound or a film, compressed, in memory or in a file. Whoever plays it decodes it on the way.
class Media {
 public:
  static std::shared_ptr<const Media> Read(std::string name, std::string bytes);
  static std::shared_ptr<const Media> Open(const std::filesystem::path& file);

  const std::string& Name() const { return name_; }
  double Length() const { return length_; }  // seconds
  bool HasSound() const { return has_sound_; }
  // Of a film; else 0
  glm::ivec2 FrameSize() const { return frame_size_; }
  double FrameRate() const { return frame_rate_; }
  long FrameCount() const { return std::lround(length_ * frame_rate_); }

 private:
  friend class MediaTrack;
  Media(std::string name, std::string bytes, std::filesystem::path file);

  std::string name_, bytes_;
  std::filesystem::path file_;
  double length_ = 0, frame_rate_ = 0;
  glm::ivec2 frame_size_{0};
  bool has_sound_ = false;
};
using SharedMedia = std::shared_ptr<const Media>;

// Decodes the sound of a medium, on any thread.
class SoundTrack {
 public:
  static constexpr int kRate = 44100;
  explicit SoundTrack(SharedMedia media);
  ~SoundTrack();

  void Seek(double seconds);
  // Left and right by turns. Fewer than asked for at the end, or where the medium is damaged.
  std::size_t Read(std::span<float> samples);

 private:
  struct Parts;
  std::unique_ptr<Parts> parts_;
};

// Decodes the pictures of a film.
class FilmTrack {
 public:
  explicit FilmTrack(SharedMedia media);
  ~FilmTrack();

  void Seek(double seconds);
  // Draws the frame of this moment, unless it is there already.
  bool Show(double seconds, Picture& picture);
  bool Ended() const;  // the last frame was shown

 private:
  struct Parts;
  std::unique_ptr<Parts> parts_;
};

}  // namespace citywalk
