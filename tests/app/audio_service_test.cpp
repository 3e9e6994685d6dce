/*
 * Asks for one tourism line twice and compares the HTTP request count, showing that the second
 * call is answered at once and sends nothing.
 */
#include "app/town/lines/audio_service.hpp"

#include "../framework/kernel_fixture.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
namespace {

TEST_F(KernelTest, ALinesAudioIsAskedForOnce) {
  StartKernel<RestService, AudioService>();
  auto audio = AudioService::Instance->GetTourismLineAudio(1);
  RunFor(0.5);
  ASSERT_TRUE(audio.Done() && audio.Value());
  EXPECT_EQ(audio.Value()->talent.name, "船娘阿沅");
  EXPECT_EQ(audio.Value()->audio_info.at(0).audio.size(), 1u);
  int sent = Stage.Http.Sent();
  // No RunFor comes before Done, so the answer must be ready immediately.
  EXPECT_TRUE(AudioService::Instance->GetTourismLineAudio(1).Done());
  EXPECT_EQ(Stage.Http.Sent(), sent);
}

}  // namespace
}  // namespace citywalk
