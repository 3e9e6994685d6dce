/*
 * Leads from a medium's bytes, in memory or in a file, to the decoded frames of one stream, by way
 * of FFmpeg. The constructor opens the container, and Choose must then pick a stream before
 * lengths, rates or frames are asked for. Next feeds packets to the decoder until a frame comes
 * out. Times are given in seconds since the stream's start, while FFmpeg counts in units of the
 * stream's time base.
 */
#include "host/media/media_track.hpp"

namespace citywalk {
namespace {

constexpr int kInputBuffer = 32768;
constexpr std::int64_t kMostPixels = 4096 * 4096;
constexpr std::size_t kLargestBlock = 96 << 20;  // of memory: a picture of the most pixels fits

// Formats that lead to other files or addresses are left out.
constexpr const char* kFormats = "mov,mp4,m4a,3gp,3g2,mj2,matroska,webm,ogg,mp3,wav,aac,flac";

}  // namespace

MediaTrack::MediaTrack(const Media& media) : media_(media), packet_(av_packet_alloc()) {
  av_log_set_level(AV_LOG_QUIET);
  av_max_alloc(kLargestBlock);  // a sound of 90 bytes may name a title of 2 GB
  try {
    open();
  } catch (...) {
    // The destructor doesn't run for an object whose constructor throws, so what was opened so far
    // is released here.
    close();
    throw;
  }
}

MediaTrack::~MediaTrack() { close(); }

void MediaTrack::open() {
  file_ = avformat_alloc_context();
  if (media_.file_.empty()) {
    auto* buffer = static_cast<std::uint8_t*>(av_malloc(kInputBuffer));
    input_ = avio_alloc_context(buffer, kInputBuffer, 0, this, readBytes, nullptr, seekBytes);
    file_->pb = input_;
  }
  AVDictionary* options = nullptr;
  // Both lists must be given before opening, since that is when FFmpeg probes the format.
  av_dict_set(&options, "format_whitelist", kFormats, 0);
  av_dict_set(&options, "protocol_whitelist", "file", 0);
  // The prefix makes all of the path a file name, even if it holds a colon.
  std::string address = media_.file_.empty() ? "" : "file:" + media_.file_.string();
  int result = avformat_open_input(&file_, address.c_str(), nullptr, &options);
  av_dict_free(&options);
  if (result >= 0) result = avformat_find_stream_info(file_, nullptr);
  if (result >= 0) return;
  char reason[AV_ERROR_MAX_STRING_SIZE] = "";
  av_strerror(result, reason, sizeof(reason));
  throw MediaError(fmt::format("{} can't be played: {}", media_.name_, reason));
}

void MediaTrack::close() {
  avcodec_free_context(&codec_);
  avformat_close_input(&file_);
  // FFmpeg may have put another buffer in the place of the one from open(), so the current one is
  // freed. It leaves an input that the caller supplied to the caller.
  if (input_) av_freep(&input_->buffer);
  avio_context_free(&input_);
  av_packet_free(&packet_);
}

int MediaTrack::readBytes(void* self, std::uint8_t* to, int size) {
  auto& track = *static_cast<MediaTrack*>(self);
  // Can't fall below zero, since at_ never passes the size: seekBytes refuses such places, and
  // reading adds no more than is left.
  std::size_t count = std::min<std::size_t>(size, track.media_.bytes_.size() - track.at_);
  if (count == 0) return AVERROR_EOF;
  std::copy_n(track.media_.bytes_.data() + track.at_, count, to);
  track.at_ += count;
  return static_cast<int>(count);
}

std::int64_t MediaTrack::seekBytes(void* self, std::int64_t place, int whence) {
  auto& track = *static_cast<MediaTrack*>(self);
  auto size = static_cast<std::int64_t>(track.media_.bytes_.size());
  // FFmpeg asks for the size this way; nothing moves.
  if (whence & AVSEEK_SIZE) return size;
  whence &= ~AVSEEK_FORCE;
  if (whence == SEEK_CUR) place += static_cast<std::int64_t>(track.at_);
  if (whence == SEEK_END) place += size;
  // The place just behind the last byte is allowed, and reading there reports the end. In 100
  // bytes, -10 from the end becomes 90.
  if (place < 0 || place > size) return AVERROR(EINVAL);
  track.at_ = static_cast<std::size_t>(place);
  return place;
}

bool MediaTrack::Choose(AVMediaType type) {
  // After a choice that fails codec_ stays null, and then Next gives nothing and Seek does
  // nothing.
  avcodec_free_context(&codec_);
  const AVCodec* decoder = nullptr;
  int index = av_find_best_stream(file_, type, -1, -1, &decoder, 0);
  if (index < 0 || !decoder) return false;
  stream_ = file_->streams[index];
  if (stream_->disposition & AV_DISPOSITION_ATTACHED_PIC) return false;  // the cover of a song
  for (unsigned i = 0; i < file_->nb_streams; ++i)
    file_->streams[i]->discard = file_->streams[i] == stream_ ? AVDISCARD_DEFAULT : AVDISCARD_ALL;

  codec_ = avcodec_alloc_context3(decoder);
  avcodec_parameters_to_context(codec_, stream_->codecpar);
  codec_->pkt_timebase = stream_->time_base;
  codec_->max_pixels = kMostPixels;
  codec_->thread_count = type == AVMEDIA_TYPE_VIDEO ? 2 : 1;  // each keeps pictures of its own
  if (avcodec_open2(codec_, decoder, nullptr) < 0) avcodec_free_context(&codec_);
  return codec_;
}

double MediaTrack::FrameRate() const {
  double rate = av_q2d(av_guess_frame_rate(file_, stream_, nullptr));
  // An unknown rate comes as 0 or not a number, and a damaged header may claim an absurd one. All
  // of these count as 25.
  return std::isfinite(rate) && rate > 0 && rate < 1000 ? rate : 25;
}

double MediaTrack::seconds(std::int64_t time) const {
  if (time == AV_NOPTS_VALUE) return 0;
  // With units of a millisecond and a start at 500, a time of 2500 becomes 2 seconds.
  if (stream_->start_time != AV_NOPTS_VALUE) time -= stream_->start_time;
  return static_cast<double>(time) * av_q2d(stream_->time_base);
}

double MediaTrack::StatedLength() const {
  // The stream counts in its own time base, the container in AV_TIME_BASE. When neither states a
  // length the result is 0.
  if (stream_->duration > 0) return static_cast<double>(stream_->duration) * av_q2d(stream_->time_base);
  return file_->duration > 0 ? static_cast<double>(file_->duration) / AV_TIME_BASE : 0;
}

// The last packet of a short Vorbis file may claim to last for days.
double MediaTrack::MeasuredLength() {
  double length = 0;
  for (; av_read_frame(file_, packet_) >= 0; av_packet_unref(packet_)) {
    if (packet_->stream_index != stream_->index || packet_->pts == AV_NOPTS_VALUE) continue;
    double start = seconds(packet_->pts), end = seconds(packet_->pts + packet_->duration);
    // A packet of a second or more counts by its start only: one at 3 s that claims a day gives 3.
    // Afterwards the file stands at its end.
    length = std::max(length, end - start < 1 ? end : start);
  }
  return length;
}

AVFrame* MediaTrack::Next() {
  if (!codec_) return nullptr;
  for (;;) {
    // The frame belongs to the track and is overwritten by the next call, so callers move or
    // convert it before that.
    int result = avcodec_receive_frame(codec_, frame_.Get());
    if (result >= 0) {
      // Seeking lands on a frame that stands alone; those up to the wanted moment are only stepped over.
      if (seconds(frame_->best_effort_timestamp + frame_->pkt_duration) <= from_) continue;
      return frame_.Get();
    }
    // EAGAIN means that the decoder wants another packet. Its end and its errors both finish the
    // track.
    if (result != AVERROR(EAGAIN)) return nullptr;
    bool more = av_read_frame(file_, packet_) >= 0;
    // At the end of the file a null packet makes the decoder hand out the frames it still holds
    // back.
    if (!more || packet_->stream_index == stream_->index)
      avcodec_send_packet(codec_, more ? packet_ : nullptr);
    av_packet_unref(packet_);
  }
}

double MediaTrack::TimeOf(const AVFrame& frame) const { return seconds(frame.best_effort_timestamp); }

void MediaTrack::Seek(double time) {
  if (!codec_) return;
  auto place = static_cast<std::int64_t>(time / av_q2d(stream_->time_base));
  if (stream_->start_time != AV_NOPTS_VALUE) place += stream_->start_time;
  // Lands on a key frame at or before the place. Next steps over what ends by from_: for 2 s, a
  // frame from 1.96 to 2.00 is dropped and the following one returned.
  av_seek_frame(file_, stream_->index, place, AVSEEK_FLAG_BACKWARD);
  // Drops frames from before the jump and lets a decoder that had reached its end go on.
  avcodec_flush_buffers(codec_);
  from_ = time;
}

}  // namespace citywalk
