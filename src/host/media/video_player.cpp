#include "host/media/video_player.hpp"

#include "host/base/log.hpp"

namespace citywalk {

HOST_COMPONENT(VideoPlayer);

namespace {
constexpr double longest_step = 2;  // beyond it, jumping is quicker than decoding all between
}

void VideoPlayer::mediaChanged() {
  track_.reset();
  setPicture(nullptr);
  prepared_ = false;
  if (FrameSize().x == 0) return;
  track_ = std::make_unique<FilmTrack>(GetMedia());
  show(0);
}

// In the next frame, so that whoever has just asked for the film can listen.
void VideoPlayer::OnUpdate() {
  if (track_ && !std::exchange(prepared_, true)) onPrepared();
  Playback::OnUpdate();
}

void VideoPlayer::setPicture(SharedPicture picture) {
  picture_ = std::move(picture);
  if (screen) screen->picture = picture_;
}

bool VideoPlayer::show(double seconds) {
  if (!track_) return true;
  if (seconds < shown_ || seconds > shown_ + longest_step || !picture_) track_->Seek(seconds);
  shown_ = seconds;
  if (!picture_) setPicture(std::make_shared<citywalk::Picture>(FrameSize().x, FrameSize().y));
  track_->Show(seconds, *picture_);
  if (!track_->Ended() || seconds + 1 > Length()) return true;
  LogError("{} is damaged after {:.1f} seconds", GetMedia()->Name(), seconds);
  return false;
}

}  // namespace citywalk
