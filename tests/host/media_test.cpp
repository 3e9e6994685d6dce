#include "host/media/media.hpp"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "host/base/files.hpp"
#include "host/drawing/picture.hpp"

namespace citywalk {
namespace {

const std::filesystem::path kContent =
    std::filesystem::path(TEST_DATA).parent_path().parent_path() / "content";

TEST(Media, TellsLengthAndFrames) {
  auto click = Media::Open(kContent / "audio/click.ogg");
  EXPECT_NEAR(click->Length(), 0.06, 0.01);
  EXPECT_EQ(click->FrameCount(), 0);
  auto guide = Media::Read("guide", ReadFile(kContent / "resources/audio/bridge.mp3"));
  EXPECT_NEAR(guide->Length(), 31.06, 0.1);
  auto film = Media::Open(kContent / "videos/welcome.mp4");
  EXPECT_EQ(film->FrameSize(), glm::ivec2(720, 480));
  EXPECT_EQ(film->FrameRate(), 15);
  EXPECT_EQ(film->FrameCount(), 120);
}

// Whatever the fuzzer once found must stay harmless.
TEST(Media, SurvivesBrokenFiles) {
  std::vector<float> samples(8192);
  Picture picture(16, 16);
  for (auto& entry : std::filesystem::directory_iterator(TEST_DATA "/broken_media")) try {
      auto media = Media::Read("broken", ReadFile(entry.path()));
      SoundTrack sound(media);
      sound.Read(samples);
      sound.Seek(media->Length() / 2);
      sound.Read(samples);
      if (media->FrameSize().x > 0) FilmTrack(media).Show(media->Length(), picture);
    } catch (const MediaError&) {
    }
}

}  // namespace
}  // namespace citywalk
