/*
 * Drives a scroll area by finger, wheel, scroll bar and code, and checks where its content comes
 * to stand. The rows give the content its height, so its way is rows times 100 less the view's
 * 600, and its anchored y runs from 0 at the start to that way at the end. The listener set up
 * with the list writes into fields of the fixture, which the tests read after running frames.
 * Input takes effect when a frame runs, so presses and moves are followed by frames.
 */
#include "host/controls/scroll_area.hpp"

#include "fixture.hpp"
#include "host/controls/scroll_bar.hpp"
#include "host/input/input.hpp"
#include "host/input/touch_area.hpp"
#include "host/layout/fitters.hpp"
#include "host/layout/layout_groups.hpp"
#include "list.hpp"

namespace citywalk {
namespace {

class ScrollAreaTest : public HostTest {
 protected:
  // A view of 400 x 600 in the middle of the stage over rows of 100.
  ScrollArea& List(int rows, Node* parent = nullptr) {
    auto& area = AddList(parent ? *parent : Stage.Root, {400, 600}, 0);
    Node& content = *area.content;
    content.Add<VerticalLayout>();
    content.Add<ContentFitter>().verticalFit = ContentFitter::Fit::Preferred;
    for (int i = 0; i < rows; ++i) content.Add("row").SetSize({400, 100});
    // The listener writes to the fixture, so the counts also include changes from the first
    // layout. A test that counts exactly runs a frame and sets `changes` back to 0 first.
    area.onValueChanged.Add([this](glm::vec2 at) {
      ++changes;
      last = at;
    });
    return area;
  }
  static float At(const ScrollArea& area) { return area.content->AnchoredPosition().y; }
  // Moves the finger by speed / 60 in each frame: 1800 over 8 frames is 30 a frame and 240 in all.
  // The press gets a frame of its own before the first move, and the last move gets one before the
  // release.
  void Swipe(float speed, int frames) {
    glm::vec2 at{0, -100};
    input.Press(0, at);
    for (int i = 0; i < frames; ++i) {
      Frames();
      input.Move(0, at += glm::vec2(0, speed / 60));
    }
    Frames();
    input.Release(0, at);
    Frames();
  }
  Input& input = Stage.Input;
  int changes = 0;
  glm::vec2 last{0};
};

TEST_F(ScrollAreaTest, ASwipeGivesItsOwnSpeedAndGlidesToRest) {
  auto& area = List(100);
  Swipe(1800, 8);
  EXPECT_NEAR(area.velocity.y, 1800, 60);
  float from = At(area);
  int steps = 0;
  // Starting one below `from` lets the loop run at least once. It ends after a frame that moved
  // nothing, or after 600 steps if the content never rests.
  for (float before = from - 1; At(area) != before && steps < 600; ++steps) {
    before = At(area);
    Frames();
  }
  // A speed v that falls to 0.135 of itself each second covers v / -ln(0.135), about v / 2, so
  // 1800 glides some 900.
  EXPECT_NEAR(At(area) - from, 1800 / 2, 60);  // 0.135 of the speed is left after a second
  EXPECT_EQ(area.velocity, glm::vec2(0));
  EXPECT_LT(steps, 60 * 5);
  int settled = changes;
  Frames(10);
  EXPECT_EQ(changes, settled);
}

TEST_F(ScrollAreaTest, AFingerThatRestsBeforeItIsLiftedGivesNoSpeed) {
  auto& area = List(100);
  input.Press(0, {0, -100});
  Frames();
  input.Move(0, {0, 100});
  // Twelve frames without a move, after a jump of 200, must bring the speed down to exactly 0.
  RunFor(0.2);
  input.Release(0, {0, 100});
  Frames();
  EXPECT_EQ(area.velocity.y, 0);
}

TEST_F(ScrollAreaTest, PastItsEndItStretchesAndComesBack) {
  auto& area = List(10);
  input.Press(0, {0, 100});
  Frames();
  input.Move(0, {0, 90});
  Frames();
  // The finger is now 310 below its press, but content already at its start gives way by less than
  // 200.
  input.Move(0, {0, -210});
  Frames();
  EXPECT_LT(At(area), -60);
  EXPECT_GT(At(area), -200);
  input.Release(0, {0, -210});
  RunFor(0.15);
  // Shortly after the release it is still on its way back, so the return is a movement and not a
  // jump.
  EXPECT_LT(At(area), -1);
  RunFor(1);
  EXPECT_NEAR(At(area), 0, 0.01);

  // Clamped content does not stretch: 500 downwards leaves it at 0, and 1000 upwards stops at 1000
  // - 600 = 400.
  area.movementType = MovementType::Clamped;
  Swipe(-6000, 5);
  EXPECT_NEAR(At(area), 0, 0.01);
  Swipe(6000, 10);
  RunFor(1);
  EXPECT_NEAR(At(area), 400, 0.01);
}

TEST_F(ScrollAreaTest, AFastFlingPastTheEndDoesNotRunAway) {
  auto& area = List(12);
  // 150 a frame for 6 frames is 900 of finger travel over a way of 600, so the release comes with
  // high speed beyond the end.
  Swipe(9000, 6);
  float furthest = 0;
  for (int i = 0; i < 90; ++i) {
    furthest = std::max(furthest, At(area));
    Frames();
  }
  EXPECT_LT(furthest, 600 + 400);
  EXPECT_NEAR(At(area), 600, 0.01);
}

TEST_F(ScrollAreaTest, PositionsByCodeCountWhatWasAddedInTheSameStepAndRaiseTheEvent) {
  auto& area = List(10);
  Frames();
  changes = 0;
  for (int i = 0; i < 10; ++i) area.content->Add("late").SetSize({400, 100});
  // No frame has run since the rows were added, so the call itself has to bring the layout up to
  // date: 2000 - 600 = 1400. With the old height it would stop at 400.
  area.SetVerticalNormalizedPosition(0);
  EXPECT_EQ(At(area), 1400);
  Frames();
  EXPECT_EQ(changes, 1);
  EXPECT_EQ(last.y, 0);
  area.content->SetAnchoredPosition({0, 350});
  Frames();
  EXPECT_EQ(changes, 2);
  // The normalized y is 1 at the start and 0 at the end, so 350 of 1400 gives 1 - 0.25 = 0.75.
  EXPECT_FLOAT_EQ(last.y, 0.75f);
  EXPECT_FLOAT_EQ(area.NormalizedPosition().y, 0.75f);
}

TEST_F(ScrollAreaTest, AShortContentStaysWhereItsPivotIs) {
  auto& area = List(2);
  // Two rows are 200 high in a view of 600, so there is no way to scroll and the content must come
  // back to 0.
  Swipe(2000, 5);
  RunFor(1);
  EXPECT_NEAR(At(area), 0, 0.01);
}

// Somebody holds the content at its start for a while: it must not jump when let go.
TEST_F(ScrollAreaTest, TheFingerGoesOnFromWhereCodeHasPutTheContent) {
  auto& area = List(100);
  input.Press(0, {0, -200});
  for (float y = -180; y <= 0; y += 10) {
    input.Move(0, {0, y});
    Frames();
    area.content->SetAnchoredPosition({0, 0});
  }
  input.Move(0, {0, 10});
  Frames();
  // Measured from the press, the finger has gone 210. Just the last step of 10 may count, as code
  // put the content back to 0 before it.
  EXPECT_EQ(At(area), 10);
}

TEST_F(ScrollAreaTest, ADragAcrossTheInnerAreaMovesTheOuterOne) {
  auto& outer = List(20);
  // The third row lies between y 100 and 0 of the stage, so the finger at y 50 meets its middle.
  Node& view = *outer.content->Child(2);
  view.Add<TouchArea>();
  auto& inner = view.Add<ScrollArea>();
  inner.vertical = false;
  Node& strip = view.Add("strip");
  strip.SetSize({1200, 100});
  inner.content = strip;
  Frames();
  auto drag = [&](glm::vec2 way) {
    input.Press(0, {0, 50});
    Frames();
    input.Move(0, glm::vec2(0, 50) + way);
    Frames();
    input.Move(0, glm::vec2(0, 50) + way * 2.0f);
    Frames();
    input.Release(0, {0, 50});
    Frames();
  };
  drag({4, 30});
  EXPECT_GT(At(outer), 20);
  EXPECT_EQ(strip.AnchoredPosition().x, 0);
  // Stopping comes before the reset, so that no speed left from the first drag carries the outer
  // content away from 0 before the last check.
  outer.StopMovement();
  outer.content->SetAnchoredPosition({0, 0});
  drag({-30, 4});
  EXPECT_LT(strip.AnchoredPosition().x, -20);
  EXPECT_EQ(At(outer), 0);
}

TEST_F(ScrollAreaTest, TheWheelScrollsSmoothlyWithinTheEnds) {
  auto& area = List(10);
  Frames();
  // Two notches make 200, and the content is still between 50 and 150 after two frames. Five
  // notches back would be 500, but the start holds it at 0.
  input.Wheel({0, 0}, {0, -2});
  Frames(2);
  EXPECT_GT(At(area), 50);
  EXPECT_LT(At(area), 150);
  RunFor(0.5);
  EXPECT_NEAR(At(area), 200, 0.01);
  input.Wheel({0, 0}, {0, 5});
  RunFor(0.5);
  EXPECT_EQ(At(area), 0);
}

TEST_F(ScrollAreaTest, ScrollBarsShowMoveAndMakeRoom) {
  auto& area = List(12);
  Node& frame = area.node();
  Node& view = frame.Add("view");
  view.SetAnchors({0, 0}, {1, 1});
  view.SetOffsets({0, 0}, {0, 0});
  area.content->SetParent(view);
  area.viewport = view;
  Node& rail = frame.Add("bar");
  rail.SetAnchors({1, 0}, {1, 1});
  rail.SetOffsets({-10, 0}, {0, 0});
  rail.Add<TouchArea>();
  auto& bar = rail.Add<ScrollBar>();
  bar.handle = rail.Add("handle");
  area.verticalScrollbar = bar;
  area.verticalScrollbarVisibility = ScrollBarVisibility::AutoHideAndExpandViewport;
  area.verticalScrollbarSpacing = 5;
  Frames(2);
  // The bar takes 10 and the spacing 5 from the width of 400. The handle shows the visible share,
  // 600 / 1200 of a rail of 600, which is 300.
  EXPECT_EQ(view.Width(), 385);
  EXPECT_EQ(bar.handle->Height(), 300);
  input.Press(0, {195, 250});
  Frames();
  // The handle has 600 - 300 = 300 of free way, so 150 down is half of it and moves the content by
  // half of its own 600.
  input.Move(0, {195, 100});
  Frames();
  EXPECT_FLOAT_EQ(At(area), 300);
  input.Release(0, {195, 100});
  while (area.content->ChildCount() > 3) area.content->Child(0)->DestroyNow();
  // The three rows left are 300 high and fit the view, so the bar hides and gives its 15 back.
  RunFor(1);
  EXPECT_FALSE(rail.ActiveSelf());
  EXPECT_EQ(view.Width(), 400);
}

}  // namespace
}  // namespace citywalk
