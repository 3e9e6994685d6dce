#pragma once
#include "host/drawing/raw_image.hpp"
#include "host/media/playback.hpp"

namespace citywalk {

// A film on a node, drawn into a picture that `screen` shows.
class VideoPlayer : public Playback {
 public:
  // The film
  glm::ivec2 FrameSize() const { return GetMedia() ? GetMedia()->FrameSize() : glm::ivec2(0); }
  double FrameRate() const { return GetMedia() ? GetMedia()->FrameRate() : 0; }
  long FrameCount() const { return GetMedia() ? GetMedia()->FrameCount() : 0; }
  long Frame() const { return static_cast<long>(Time() * FrameRate() + 1e-3); }

  const SharedPicture& Picture() const { return picture_; }  // null until it is prepared
  void ReleasePicture();

  Event<> onPrepared;  // size, length and first frame are there

  void OnUpdate() override;

 protected:
  void mediaChanged() override;
  bool show(double seconds) override;

 private:
  struct Film;
  Task<> draw(std::shared_ptr<Film> film);
  void setPicture(SharedPicture picture);

  Ref<RawImage> screen;
  FIELDS(VideoPlayer, Playback, screen)

  std::shared_ptr<Film> film_;
  SharedPicture picture_;
  double wanted_ = 0;  // the moment to be seen
  bool prepared_ = false;
};

}  // namespace citywalk
