#include "host/media/media.hpp"
#include "host/drawing/picture.hpp"

using namespace citywalk;

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  try {
    auto media = Media::Read("fuzzed", std::string(reinterpret_cast<const char*>(data), size));
    std::vector<float> samples(8192);
    SoundTrack sound(media);
    sound.Read(samples);
    sound.Seek(media->Length() / 2);
    sound.Read(samples);
    if (media->FrameSize().x == 0) return 0;
    Picture picture(64, 48);
    FilmTrack film(media);
    for (double time : {0.0, 0.2, 0.1, media->Length()}) {
      film.Seek(time);
      film.Show(time, picture);
    }
  } catch (const MediaError&) {
  }
  return 0;
}
