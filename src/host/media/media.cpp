/*
 * Opens compressed media to learn their length and tracks, then decodes them for whoever plays
 * them. Sound goes from decoded frames through a converter into a buffer of stereo floats, from
 * which Read serves requests of whatever size. Film is decoded one frame ahead, so that Show can
 * tell which frame belongs to a moment, and only that one is scaled into the picture. Both tracks
 * hold a share of their medium, since the decoder beneath refers to it.
 */
#include "host/media/media.hpp"

#include "host/drawing/picture.hpp"
#include "host/media/media_track.hpp"

extern "C" {
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

namespace citywalk {

SharedMedia Media::Read(std::string name, std::string bytes) {
  return SharedMedia(new Media(std::move(name), std::move(bytes), {}));
}

SharedMedia Media::Open(const std::filesystem::path& file) {
  return SharedMedia(new Media(file.filename(), {}, file));
}

Media::Media(std::string name, std::string bytes, std::filesystem::path file)
    : name_(std::move(name)), bytes_(std::move(bytes)), file_(std::move(file)) {
  // The track reads name_, bytes_ and file_ through this reference, so they must be set by now. It
  // lives only as long as the constructor.
  MediaTrack track(*this);
  if (track.Choose(AVMEDIA_TYPE_VIDEO)) {
    frame_size_ = track.FrameSize();
    frame_rate_ = track.FrameRate();
    length_ = track.StatedLength();
  }
  has_sound_ = track.Choose(AVMEDIA_TYPE_AUDIO);
  // A frame rate of 0 means that no film track was found. Sound alone is measured packet by
  // packet, because its stated length may be an estimate.
  if (has_sound_ && frame_rate_ == 0) length_ = track.MeasuredLength();
  if (length_ <= 0) throw MediaError(fmt::format("{} holds neither sound nor film", name_));
}

namespace {
constexpr int kMostRate = 384000;
}

struct SoundTrack::Parts {
  explicit Parts(SharedMedia media) : Medium(std::move(media)), Track(*Medium) {
    Track.Choose(AVMEDIA_TYPE_AUDIO);
  }
  ~Parts() { swr_free(&Converter); }

  // Damaged files change their kind of samples on the way, or claim a rate that takes seconds to prepare for.
  bool Prepare(AVFrame& frame) {
    std::array kind = {frame.format, frame.sample_rate, frame.ch_layout.nb_channels};
    // The converter is kept while format, rate and channel count stay the same. A change from
    // 44100 to 48000 Hz, say, builds a new one.
    if (Converter && kind == Kind) return true;
    Kind = kind;
    swr_free(&Converter);
    if (frame.sample_rate > kMostRate) return false;
    AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
    swr_alloc_set_opts2(&Converter, &stereo, AV_SAMPLE_FMT_FLT, kRate, &frame.ch_layout,
                        static_cast<AVSampleFormat>(frame.format), frame.sample_rate, 0, nullptr);
    if (Converter && swr_init(Converter) >= 0) return true;
    swr_free(&Converter);
    return false;
  }

  // False when there is nothing left.
  bool Fill() {
    AVFrame* frame = Track.Next();
    if (!frame) return false;
    if (!Prepare(*frame)) return false;
    // Two floats for each sample, left and right. This is the upper bound of what the converter
    // may give; the real count cuts it down below.
    Ready.resize(2 *
                 static_cast<std::size_t>(std::max(0, swr_get_out_samples(Converter, frame->nb_samples))));
    auto* out = reinterpret_cast<std::uint8_t*>(Ready.data());
    int count = swr_convert(Converter, &out, static_cast<int>(Ready.size() / 2),
                            const_cast<const std::uint8_t**>(frame->extended_data), frame->nb_samples);
    Ready.resize(2 * static_cast<std::size_t>(std::max(0, count)));
    Taken = 0;
    // A count of 0 is no end: Ready stays empty and Read asks for the next frame.
    return count >= 0;
  }

  // Declared before Track, which refers to it, so that it is also destroyed after it.
  SharedMedia Medium;
  MediaTrack Track;
  SwrContext* Converter = nullptr;
  std::array<int, 3> Kind{};  // of the samples that it takes
  std::vector<float> Ready;
  std::size_t Taken = 0;
};

SoundTrack::SoundTrack(SharedMedia media) : parts_(std::make_unique<Parts>(std::move(media))) {}
SoundTrack::~SoundTrack() = default;

void SoundTrack::Seek(double seconds) {
  parts_->Track.Seek(seconds);
  // What was converted before the jump would otherwise be heard after it.
  parts_->Ready.clear();
  parts_->Taken = 0;
}

std::size_t SoundTrack::Read(std::span<float> samples) {
  std::size_t done = 0;
  while (done < samples.size()) {
    if (parts_->Taken == parts_->Ready.size() && !parts_->Fill()) break;
    // With 2048 floats ready and 3000 wanted, the first turn copies 2048 and the next one 952,
    // leaving the rest of that frame for the next call.
    std::size_t count = std::min(samples.size() - done, parts_->Ready.size() - parts_->Taken);
    std::copy_n(parts_->Ready.begin() + parts_->Taken, count, samples.begin() + done);
    parts_->Taken += count;
    done += count;
  }
  return done;
}

struct FilmTrack::Parts {
  explicit Parts(SharedMedia media) : Medium(std::move(media)), Track(*Medium) {
    Track.Choose(AVMEDIA_TYPE_VIDEO);
  }
  ~Parts() { sws_freeContext(Converter); }

  // Rows of a picture lie one below the other; the first is the uppermost.
  void Draw(const AVFrame& frame, Picture& picture) {
    int width = picture.Width(), height = picture.Height();
    // Gives back the same converter while sizes and format stay as they were, and else replaces
    // it.
    Converter =
        sws_getCachedContext(Converter, frame.width, frame.height, static_cast<AVPixelFormat>(frame.format),
                             width, height, AV_PIX_FMT_RGB32, SWS_BILINEAR, nullptr, nullptr, nullptr);
    if (!Converter) return;
    auto* top = reinterpret_cast<std::uint8_t*>(picture.Row(height - 1).data());
    std::uint8_t* to[4] = {top};
    // The distance from the uppermost row to the one below it, negative when rows are stored from
    // the bottom up. A single row has no neighbour to measure by.
    int step[4] = {
        height > 1 ? static_cast<int>(reinterpret_cast<std::uint8_t*>(picture.Row(height - 2).data()) - top)
                   : width * 4};
    sws_scale(Converter, frame.data, frame.linesize, 0, frame.height, to, step);
    picture.Apply();
  }

  SharedMedia Medium;
  MediaTrack Track;
  SwsContext* Converter = nullptr;
  MediaFrame Shown, Next;  // Next is decoded ahead, to know when it is due
  bool AtEnd = false;
};

FilmTrack::FilmTrack(SharedMedia media) : parts_(std::make_unique<Parts>(std::move(media))) {}
FilmTrack::~FilmTrack() = default;

void FilmTrack::Seek(double seconds) {
  parts_->Track.Seek(seconds);
  // The frame decoded ahead belongs to the old place. Shown stays, as it is replaced before it is
  // drawn again.
  parts_->Next.Clear();
  parts_->AtEnd = false;
}

bool FilmTrack::Show(double seconds, Picture& picture) {
  bool changed = false;
  for (;;) {
    // With frames at 0, 0.04 and 0.08, a call for 0.05 passes the first two through Shown and
    // keeps the third in Next. Only the one at 0.04 is drawn.
    if (parts_->Next.Empty() && !parts_->AtEnd) parts_->AtEnd = !parts_->Next.Take(parts_->Track.Next());
    // A hair early, since the sum of many frame times ends beside the exact moment.
    if (parts_->Next.Empty() || parts_->Track.TimeOf(*parts_->Next) > seconds + 1e-4) break;
    parts_->Shown.Swap(parts_->Next);
    parts_->Next.Clear();
    changed = true;
  }
  if (changed) parts_->Draw(*parts_->Shown, picture);
  return changed;
}

// True from the Show that draws the last frame, as its loop goes round once more and meets the
// end.
bool FilmTrack::Ended() const { return parts_->AtEnd && parts_->Next.Empty(); }

}  // namespace citywalk
