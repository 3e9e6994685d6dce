#pragma once
#include "host/media/media.hpp"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

namespace citywalk {

// A decoded piece of a track.
class MediaFrame {
 public:
  MediaFrame() : frame_(av_frame_alloc()) {}
  ~MediaFrame() { av_frame_free(&frame_); }
  MediaFrame(const MediaFrame&) = delete;

  bool Empty() const { return !frame_->buf[0]; }
  void Clear() { av_frame_unref(frame_); }
  void Swap(MediaFrame& other) { std::swap(frame_, other.frame_); }
  bool Take(AVFrame* other) {
    if (other) av_frame_move_ref(frame_, other);
    return other;
  }
  AVFrame& operator*() const { return *frame_; }
  AVFrame* operator->() const { return frame_; }
  AVFrame* Get() const { return frame_; }

 private:
  AVFrame* frame_;
};

// One track of a medium, the way from its bytes to decoded frames.
class MediaTrack {
 public:
  explicit MediaTrack(const Media& media);
  ~MediaTrack();
  MediaTrack(const MediaTrack&) = delete;
  bool Choose(AVMediaType type);  // false when there is none of this kind

  glm::ivec2 FrameSize() const { return {codec_->width, codec_->height}; }
  double FrameRate() const;
  double StatedLength() const;
  double MeasuredLength();  // reads all of it: what a header says may be an estimate

  AVFrame* Next();  // null at the end, and where the medium is damaged
  double TimeOf(const AVFrame& frame) const;
  void Seek(double time);  // the next frame is the one of this moment

 private:
  void open();
  void close();
  static int readBytes(void* self, std::uint8_t* to, int size);
  static std::int64_t seekBytes(void* self, std::int64_t place, int whence);
  double seconds(std::int64_t time) const;  // since the track's start

  const Media& media_;
  std::size_t at_ = 0;  // in the medium's bytes
  AVIOContext* input_ = nullptr;
  AVFormatContext* file_ = nullptr;
  AVCodecContext* codec_ = nullptr;
  AVStream* stream_ = nullptr;
  AVPacket* packet_;
  MediaFrame frame_{};
  double from_ = 0;
};

}  // namespace citywalk
