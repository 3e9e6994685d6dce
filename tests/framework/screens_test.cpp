#include "app/common/common_service.hpp"
#include "app/example/example_gui.hpp"
#include "assets/asset_cache_service.hpp"
#include "assets/resource_service.hpp"
#include "framework/feedback/check_network.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_header.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/safe_area_panel.hpp"
#include "host/input/input.hpp"
#include "host/media/playback.hpp"
#include "host/stage/node_ref.hpp"
#include "host/stage/tween.hpp"
#include "kernel_fixture.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
namespace {

// Real pages against the sample back end, which can be slow or broken.
class ScreensTest : public KernelTest {
 protected:
  ScreensTest() { StartKernel<ResourceService, AssetCacheService, RestService, CommonService>(); }
  GuiManager& Screens() { return *GuiManager::Instance; }
  ExampleGui* Page() { return Screens().GetGui<ExampleGui>(); }
  int Rows() {
    int rows = 0;
    for (auto* row : Page()->node().GetBelow<ExampleRow>()) rows += row->node().ActiveInTree();
    return rows;
  }
  static int Busy() { return HttpBusyness::GetInstance().BusynessCount(); }
};

TEST_F(ScreensTest, OpensWithItsDataAndOnlyOnce) {
  auto first = Screens().OpenAsync("ExampleGui"), second = Screens().OpenAsync("ExampleGui");
  EXPECT_EQ(Busy(), 1);
  RunFor(1);
  EXPECT_TRUE(first.Done() && second.Done());
  EXPECT_EQ(Screens().GetAllLoadedGui().size(), 1u);
  EXPECT_TRUE(Page()->IsOpened);
  EXPECT_GE(Rows(), 3);
  EXPECT_EQ(Busy(), 0);
}

TEST_F(ScreensTest, ALateReplyFillsNoClosedPage) {
  Server->Faults.Order("/api/travel slow 2");
  Screens().Open("ExampleGui");
  RunFor(0.5);
  Screens().Close("ExampleGui");
  EXPECT_EQ(Busy(), 0);
  RunFor(3);
  EXPECT_FALSE(Page()->IsOpened || Page()->node().ActiveSelf());
  EXPECT_EQ(Rows(), 0);
}

TEST_F(ScreensTest, OpenedAgainWhileItLoadsItOpensOnce) {
  Server->Faults.Order("/api/travel slow 2 1");
  Screens().Open("ExampleGui");
  RunFor(0.5);
  int shown = 0;
  Page()->OnOpenAction.Add(Page(), [&](BaseGui*) { ++shown; });
  Screens().Open("ExampleGui");  // this one is answered at once
  RunFor(1);
  EXPECT_TRUE(Page()->IsOpened);
  EXPECT_EQ(shown, 1);
  RunFor(2);  // the first reply would come now
  EXPECT_TRUE(Page()->IsOpened);
  EXPECT_EQ(Busy(), 0);
}

TEST_F(ScreensTest, ReleasedWhileItLoadsAndWhileSomebodyWaits) {
  Server->Faults.Order("/api/travel slow 2");
  std::string outcome;
  auto wait = [](GuiManager& screens, std::string& to) -> Task<> {
    Ref<BaseGui> screen = co_await screens.OpenAsync("ExampleGui");
    co_await Until([screen] { return !screen || screen->IsOpened; });
    to = screen ? "opened" : "gone";
  };
  wait(Screens(), outcome);
  RunFor(0.5);
  Screens().ReleaseGui("ExampleGui");
  RunFor(3);
  EXPECT_EQ(outcome, "gone");
  EXPECT_EQ(Page(), nullptr);
  EXPECT_EQ(Busy(), 0);
}

TEST_F(ScreensTest, ClosesByItsOwnButtonAndOpensAgain) {
  Screens().Open("ExampleGui");
  RunFor(1.5);
  Stage.Input.Tap(*Page()->Header->node().Find("Back"));
  RunFor(1);
  EXPECT_FALSE(Page()->node().ActiveSelf());
  Screens().Open("ExampleGui");
  RunFor(1);
  EXPECT_TRUE(Page()->IsOpened);
}

TEST_F(ScreensTest, AQuickTapDoesNothingOnAPageThatLeaves) {
  Screens().Open("ExampleGui");
  RunFor(1.5);
  int taps = 0;
  Node& row = Page()->node().GetBelow<ExampleRow>(false).at(0)->node();
  EventTriggerListener::Get(row).OnClick.Add(Page(), [&](Node*) { ++taps; });
  Stage.Input.Tap(*Page()->Header->node().Find("Back"));
  RunFor(0.1);
  Stage.Input.Tap(row);
  RunFor(1);
  EXPECT_EQ(taps, 0);
}

TEST_F(ScreensTest, OpenedWhileItStillLeavesItStays) {
  for (ShowStyle style : {ShowStyle::PopMiddle, ShowStyle::MoveUp}) {
    Screens().Open("ExampleGui");
    RunFor(1);
    Page()->ShowStyle = style;
    Screens().Close("ExampleGui");
    RunFor(0.1);
    Screens().Open("ExampleGui");
    RunFor(2);
    EXPECT_TRUE(Page()->IsOpened && Page()->node().ActiveSelf());
    EXPECT_EQ(Page()->node().LocalPosition(), glm::vec3(0));
    EXPECT_EQ(Page()->node().LocalScale(), glm::vec3(1));
  }
}

TEST_F(ScreensTest, OpenedWhileItStillLeavesItWaitsForItsData) {
  Screens().Open("ExampleGui");
  RunFor(1);
  Page()->ShowStyle = ShowStyle::MoveRight;
  Server->Faults.Order("/api/travel slow 1");
  Screens().Close("ExampleGui");
  RunFor(0.1);
  Screens().Open("ExampleGui");
  RunFor(0.5);
  EXPECT_TRUE(Page()->Arriving() && Page()->node().ActiveSelf());
  EXPECT_GT(Page()->node().LocalPosition().x, 1'000'000);
  RunFor(2);
  EXPECT_TRUE(Page()->IsOpened && Page()->node().ActiveSelf());
}

TEST_F(ScreensTest, APageThatLeavesWhenTheNetworkIsBackStaysAway) {
  Screens().CreateUINode("Feedback", Core::Instance->node());
  Screens().Open("ExampleGui");
  RunFor(1);
  auto& network = *CheckNetwork::Instance->NetErrorGui;
  Screens().Refresh(Page());
  RunFor(0.2);
  network.Offline = true;
  Screens().GoWithout(Stage.Clock.Now());
  Page()->ShowStyle = ShowStyle::MoveRight;
  Server->Faults.Order("/api/travel slow 1");
  Screens().Close("ExampleGui");
  network.Reached();
  RunFor(2);
  EXPECT_FALSE(Page()->IsOpened || Page()->node().ActiveSelf());
}

TEST_F(ScreensTest, ClosedTwiceItLeavesOnce) {
  Screens().Open("ExampleGui");
  RunFor(1);
  Page()->ShowStyle = ShowStyle::MoveRight;
  Screens().Close("ExampleGui");
  RunFor(0.1);
  float way = Page()->node().LocalPosition().x;
  EXPECT_GT(way, 0);
  Screens().Close("ExampleGui");
  EXPECT_GE(Page()->node().LocalPosition().x, way);
  RunFor(0.15);
  EXPECT_FALSE(Page()->node().ActiveSelf());
}

TEST_F(ScreensTest, AnOpenPageShowsWhatHasChangedElsewhere) {
  Screens().Open("ExampleGui");
  RunFor(1);
  for (auto* row : Page()->node().GetBelow<ExampleRow>()) row->node().SetActive(false);
  Screens().Refresh("ExampleGui");
  RunFor(1);
  EXPECT_TRUE(Page()->IsOpened);
  EXPECT_GE(Rows(), 3);
  Screens().Close("ExampleGui");
  RunFor(1);
  Screens().Refresh("ExampleGui");
  RunFor(1);
  EXPECT_FALSE(Page()->IsOpened || Page()->node().ActiveSelf());
}

TEST_F(ScreensTest, AnOpeningWaitsForEachOfItsLoads) {
  Screens().OpenAsyncNoOpen("ExampleGui");
  RunFor(1);
  TaskSource<> wanted, dropped;
  for (auto& task : {wanted.Get(), wanted.Get(), dropped.Get()}) Page()->AddInitTask(task);
  Page()->RemoveInitTask(dropped.Get());
  Page()->Open();
  RunFor(1);
  EXPECT_FALSE(Page()->IsOpened);
  wanted.Finish();
  RunFor(1);
  EXPECT_TRUE(Page()->IsOpened);
}

TEST_F(ScreensTest, TheBackKeyDoesWhatThePagesOwnButtonDoes) {
  Server->Faults.Order("/api/travel slow 3 1");
  Screens().Open("ExampleGui");
  RunFor(1.5);
  Screens().CloseScreen();  // given up
  EXPECT_FALSE(Page()->node().ActiveSelf());
  Screens().Open("ExampleGui");
  RunFor(1);
  Page()->AnswersBackKey = true;
  Screens().CloseScreen();
  RunFor(1);
  EXPECT_TRUE(Page()->IsOpened);
  Page()->AnswersBackKey = false;
  Screens().CloseScreen();
  RunFor(1);
  EXPECT_FALSE(Page()->node().ActiveSelf());
}

TEST_F(ScreensTest, TheSecondBackKeyInTwoSecondsLeavesTheAppFromABasePage) {
  Screens().Open("ExampleGui");
  RunFor(1);
  Page()->IsBase = true;
  Screens().CloseScreen();
  RunFor(3);
  Screens().CloseScreen();  // too late to count as the second press
  EXPECT_TRUE(Page()->IsOpened && !Stage.Quitting());
  RunFor(1);
  Screens().CloseScreen();
  EXPECT_TRUE(Stage.Quitting());
}

TEST_F(ScreensTest, APageThatCannotBeginLeavesNothingBehind) {
  for (int attempt = 0; attempt < 2; ++attempt) {
    int errors = ErrorsLogged();
    auto opening = Screens().OpenAsync("LoginGui");  // its Init needs what isn't there
    RunFor(1);
    EXPECT_TRUE(opening.Done() && !opening.Value());
    EXPECT_EQ(ErrorsLogged(), errors + 1);
    EXPECT_FALSE(Screens().GetGui("LoginGui") || Stage.Root.FindDeep("LoginGui"));
    EXPECT_EQ(Busy(), 0);
  }
}

TEST_F(ScreensTest, APageThatCannotReadItsNextArgumentsCloses) {
  auto note = std::make_shared<TravelNoteResutlDto>();
  for (double seconds : {0.0, 2.0}) {  // while it loads, while it is open
    Screens().Open("ExampleNoteGui", {note});
    RunFor(seconds);
    auto again = Screens().OpenAsync("ExampleNoteGui", {"no note"});
    RunFor(1);
    EXPECT_FALSE(again.Value());
    EXPECT_EQ(Busy(), 0);
    EXPECT_FALSE(Screens().GetGui("ExampleNoteGui")->node().ActiveSelf());
  }
}

TEST_F(ScreensTest, APageThatCannotDoWithoutItsDataIsNeverSeen) {
  Screens().OpenAsyncNoOpen("ExampleGui");
  RunFor(1);
  Page()->ShowStyle = ShowStyle::MoveRight;
  TaskSource<> needed;
  Page()->AddInitTask(needed.Get());
  Page()->Open();
  auto shown = GuiManager::Shown(Page());
  for (int frame = 0; frame < 60; ++frame) {
    if (frame == 30) needed.Fail(std::make_exception_ptr(std::runtime_error("it can't be had")));
    Frames();
    EXPECT_TRUE(!Page()->node().ActiveSelf() || Page()->node().LocalPosition().x > 1'000'000) << frame;
  }
  EXPECT_TRUE(shown.Done() && !shown.Value());
  EXPECT_EQ(Busy(), 0);
  Screens().Open("ExampleGui");
  RunFor(1);
  EXPECT_TRUE(Page()->IsOpened);
}

TEST_F(ScreensTest, AListThatCannotBeHadSaysSoAndIsAskedForAgain) {
  for (const char* fault : {"refuse", "error", "junk"}) {
    SCOPED_TRACE(fault);
    RestService::Instance->SetTokens(fault, fault);  // somebody who has read nothing yet
    Server->Faults.Order(std::string("/api/travel ") + fault);
    Screens().Open("ExampleGui");
    RunFor(2);
    EXPECT_TRUE(Page()->IsOpened);
    EXPECT_EQ(Busy() + Rows(), 0);
    Node& retry = *Page()->node().FindDeep("Retry");
    EXPECT_TRUE(retry.ActiveInTree());
    Server->Faults.Order("clear");
    Stage.Input.Tap(retry);
    RunFor(1);
    EXPECT_GE(Rows(), 3);
    EXPECT_FALSE(retry.ActiveInTree());
    Screens().ReleaseGui("ExampleGui");
    Frames();
  }
}

TEST_F(ScreensTest, BesideANotchNothingIsSeenOfWhatLiesBelowThePage) {
  constexpr float kNotch = 60;
  float before = std::exchange(SafeAreaPanel::TopLineMagin, kNotch);
  Screens().Open("ExampleGui");
  RunFor(1.5);
  SafeAreaPanel::TopLineMagin = before;
  Node* above = Page()->node().Find("Notch");
  ASSERT_TRUE(above);
  EXPECT_EQ(above->Size(), glm::vec2(Page()->node().Width(), kNotch));
}

TEST_F(ScreensTest, AMissingLayoutIsSaidAndChangesNothing) {
  int errors = ErrorsLogged();
  auto opening = Screens().OpenAsync("NowhereGui");
  RunFor(1);
  EXPECT_TRUE(opening.Done());
  EXPECT_GT(ErrorsLogged(), errors);
  EXPECT_EQ(Screens().GetGui("NowhereGui"), nullptr);
  EXPECT_EQ(Busy(), 0);
}

// A component that waits for a reply, an animation, a timer and a sound at once ends without a trace.
class Waiting : public Component {
 public:
  void Start(std::string url, int& woken) {
    reply(url, woken);
    pause(woken);
    MoveXTo(node(), 100, 1).OnComplete({this, [&woken] { ++woken; }});
    node().Add<SoundSource>().onEnd.Add(this, [&woken] { ++woken; });
    node().Get<SoundSource>()->Play();
  }

 private:
  Task<> reply(std::string url, int& woken) {
    co_await host().Http.Send({.Address = url});
    ++woken;
  }
  Task<> pause(int& woken) {
    co_await Seconds(1);
    ++woken;
  }
};
HOST_COMPONENT(Waiting);

TEST_F(ScreensTest, NothingIsLeftOfADestroyedComponent) {
  Server->Faults.Order("/api/travel slow 1");
  int woken = 0;
  Node& node = Stage.Root.Add("Waiting");
  node.Add<Waiting>().Start(Server->Url() + "/api/travel/get-travel-notes?start_index=0&get_count=9", woken);
  Frames();
  int before = woken;
  node.DestroyNow();
  RunFor(3);
  EXPECT_EQ(woken, before);
  EXPECT_TRUE(Stage.Http.Idle() && Stage.Tweens.Idle());
}

}  // namespace
}  // namespace citywalk
