#include "../framework/kernel_fixture.hpp"
#include "assets/resource_service.hpp"
#include "host/input/input.hpp"
#include "host/stage/node_ref.hpp"
#include "ui/media/qt_video_player.hpp"

namespace citywalk {
namespace {

class FilmTest : public KernelTest {
 protected:
  FilmTest() {
    StartKernel<ResourceService>();
    ResourceService::Instance->LoadGui("QtVideoPlayer", [this](Ref<Node> made) {
      made->SetActive(true);
      film = made->Get<QtVideoPlayer>();
    });
    film->OnPlayerStateChanged.Add([this](PlayerState state) { told.push_back(state); });
    film->SetUrl("welcome.mp4");
    RunFor(1);
  }
  Node& Part(const char* name) { return *(*film->Get<NodeRef>())[name]; }
  std::string Time() { return Part("CurrentTime").Get<Label>()->Text(); }
  Ref<QtVideoPlayer> film;
  std::vector<PlayerState> told;
};

TEST_F(FilmTest, AFingerOnTheBarSeeksInARunningFilmOnly) {
  Node& bar = Part("ProgressBar");
  auto hold = [&](double seconds) {
    Stage.Input.Press(0, bar.Position());
    RunFor(seconds);
  };
  film->Play();
  RunFor(0.5);
  film->Pause_OnClick();
  double time = film->mVideoPlayer->Time();
  hold(0.1);
  Stage.Input.Release(0, bar.Position());
  RunFor(0.1);
  EXPECT_EQ(film->mVideoPlayer->Time(), time);
  EXPECT_LT(bar.Get<Slider>()->Value(), 0.4f);

  film->Play();
  hold(1);
  double half = film->mVideoPlayer->Length() / 2;
  EXPECT_NEAR(film->mVideoPlayer->Time(), half, 0.1);
  EXPECT_EQ(Time(), QtVideoPlayer::TimeText(film->mVideoPlayer->Time()));
  Stage.Input.Release(0, bar.Position());
  RunFor(0.5);
  EXPECT_NEAR(film->mVideoPlayer->Time(), half + 0.5, 0.1);
}

TEST_F(FilmTest, AtItsEndTheControlsStandReadyAndTheScreenIsntTold) {
  film->Play();
  told.clear();
  RunFor(film->mVideoPlayer->Length() + 1);
  EXPECT_EQ(film->State(), PlayerState::PlayEnd);
  EXPECT_TRUE(told.empty());
  EXPECT_EQ(Part("Buttons").LocalScale().x, 1);
  EXPECT_TRUE(Part("PlayMask").ActiveSelf() && Part("Pause").ActiveSelf());
  EXPECT_EQ(Time(), "00:00");
}

}  // namespace
}  // namespace citywalk
