#include "host/media/video_player.hpp"

#include "host/base/log.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/tasks/workers.hpp"

namespace citywalk {

HOST_COMPONENT(VideoPlayer);

namespace {

constexpr double kLongestStep = 2;  // beyond it, jumping is quicker than decoding all between

// Nobody sees more of a large film than the screen has pixels.
glm::ivec2 SizeToDraw(glm::vec2 frame, glm::vec2 screen) {
  return frame * std::min(1.0f, std::max(screen.x, screen.y) / std::max(frame.x, frame.y));
}

}  // namespace

// While a worker draws, it alone touches all but `Drawing` and `Moment`.
struct VideoPlayer::Film {
  Film(SharedMedia media, glm::ivec2 size) : Medium(std::move(media)), Frame(size.x, size.y) {}

  void Draw(double seconds) {
    if (!Track) Track.emplace(Medium);
    if (seconds < Drawn || seconds > Drawn + kLongestStep) Track->Seek(seconds);
    Drawn = seconds;
    Track->Show(seconds, Frame);
    Damaged = Track->Ended() && seconds + 1 <= Medium->Length();
  }

  SharedMedia Medium;
  std::optional<FilmTrack> Track;
  citywalk::Picture Frame;
  double Drawn = 0;
  bool Damaged = false;

  bool Drawing = false;
  double Moment = -1;  // of the frame that was asked for last
};

void VideoPlayer::mediaChanged() {
  film_.reset();
  setPicture(nullptr);
  prepared_ = false;
  if (FrameSize().x == 0) return;
  film_ = std::make_shared<Film>(GetMedia(), SizeToDraw(FrameSize(), host().Screen.Size()));
  show(0);
}

void VideoPlayer::OnUpdate() {
  if (picture_ && !std::exchange(prepared_, true)) onPrepared();
  Playback::OnUpdate();
}

void VideoPlayer::setPicture(SharedPicture picture) {
  picture_ = std::move(picture);
  if (screen) screen->picture = picture_;
}

void VideoPlayer::ReleasePicture() {
  setPicture(nullptr);
  if (film_) film_->Moment = -1;
}

bool VideoPlayer::show(double seconds) {
  wanted_ = seconds;
  if (!film_) return true;
  if (film_->Drawing) return true;
  if (film_->Damaged) {
    LogError("{} is damaged after {:.1f} seconds", GetMedia()->Name(), film_->Drawn);
    return false;
  }
  draw(film_);
  return true;
}

// Whoever jumps while a frame is being drawn sees the last wish.
Task<> VideoPlayer::draw(std::shared_ptr<Film> film) {
  film->Drawing = true;
  while (film == film_ && film->Moment != wanted_) {
    double moment = film->Moment = wanted_;
    co_await host().Workers.Run([film, moment] { return film->Draw(moment), true; });
    if (film != film_) break;
    const citywalk::Picture& frame = film->Frame;
    if (!picture_) setPicture(std::make_shared<citywalk::Picture>(frame.Width(), frame.Height()));
    for (int y = 0; y < frame.Height(); ++y) std::ranges::copy(frame.Row(y), picture_->Row(y).begin());
    picture_->Apply();
  }
  film->Drawing = false;
}

}  // namespace citywalk
