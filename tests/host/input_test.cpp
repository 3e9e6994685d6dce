#include "host/input/input.hpp"

#include <numeric>

#include "fixture.hpp"
#include "host/drawing/image.hpp"
#include "host/drawing/mask.hpp"
#include "host/input/tap_group.hpp"
#include "host/input/touch_area.hpp"

namespace citywalk {
namespace {

using Words = std::vector<std::string>;
Words heard;

void Say(const Component& who, const char* what) { heard.push_back(who.node().Name() + " " + what); }

class Presses : public Component, public PointerHandler {
 public:
  Ref<Node> victim;  // ends at the click
  void OnPointerDown(const PointerEvent&) override { Say(*this, "down"); }
  void OnPointerUp(const PointerEvent&) override { Say(*this, "up"); }
  void OnPointerExit(const PointerEvent&) override { Say(*this, "exit"); }
  void OnPointerClick(const PointerEvent&) override {
    Say(*this, "click");
    if (victim) victim->DestroyNow();
  }
};
HOST_COMPONENT(Presses);

class Drags : public Component, public DragHandler {
 public:
  bool gliding = false;
  glm::vec2 way{0};
  bool OnCatch(const PointerEvent&) override { return std::exchange(gliding, false); }
  void OnBeginDrag(const PointerEvent&) override { Say(*this, "begin"); }
  void OnDrag(const PointerEvent& event) override { way += event.Step; }
  void OnEndDrag(const PointerEvent&) override { Say(*this, "end"); }
};
HOST_COMPONENT(Drags);

class Writes : public Component, public SelectHandler, public KeyHandler {
 public:
  std::string text;
  bool keeps_back = false;
  void OnSelect() override { Say(*this, "select"); }
  void OnDeselect() override { Say(*this, "deselect"); }
  void OnText(std::string_view more) override { text += more; }
  bool OnKey(const KeyEvent& event) override {
    return event.Key == Key::Escape && std::exchange(keeps_back, false);
  }
};
HOST_COMPONENT(Writes);

class InputTest : public HostTest {
 protected:
  InputTest() { heard.clear(); }
  // A square of 100 units that takes taps.
  Node& Square(Node& parent, std::string name, glm::vec2 at) {
    Node& node = parent.Add(std::move(name));
    node.SetLocalPosition({at, 0});
    node.Add<TouchArea>();
    return node;
  }
  void Drag(glm::vec2 from, glm::vec2 to, int finger = 0) {
    input.Press(finger, from);
    Frames();
    input.Move(finger, (from + to) / 2.0f);
    Frames();
    input.Move(finger, to);
    Frames();
    input.Release(finger, to);
    Frames();
  }
  void Tap(glm::vec2 at) {
    input.Press(0, at);
    input.Release(0, at);
    Frames();
  }
  Words Heard() { return std::exchange(heard, {}); }

  Node& root = Stage.Root;
  Input& input = Stage.Input;
};

TEST_F(InputTest, ATapOnAFingerAndWithTheMouse) {
  Node& list = Square(root, "list", {0, 0});
  list.Add<Drags>();
  Node& button = Square(list, "button", {0, 0});
  button.Add<Presses>();
  Square(button, "icon", {0, 0});  // handlers above get what hits it
  input.Press(0, {10, 10});
  input.Release(0, {12, 10});  // both within one frame
  Frames();
  EXPECT_EQ(Heard(), (Words{"button down", "button up", "button click", "button exit"}));
  EXPECT_TRUE(input.WentDown() && input.WentUp() && !input.Held());
  Frames();
  EXPECT_FALSE(input.WentDown() || input.WentUp());

  input.Press(PointerEvent::kMouse, {10, 10});
  input.Release(PointerEvent::kMouse, {10, 10});
  Frames();
  EXPECT_EQ(Heard(), (Words{"button down", "button up", "button click"}));
  input.Move(PointerEvent::kMouse, {300, 10});
  Frames();
  EXPECT_EQ(Heard(), Words{"button exit"});
}

TEST_F(InputTest, ADragTakesTheFingerFromTheButtonButNotFromAHandlerOfBoth) {
  Node& list = Square(root, "list", {0, 0});
  auto& drags = list.Add<Drags>();
  Square(list, "button", {0, 0}).Add<Presses>();
  Node& both = Square(root, "both", {200, 0});
  both.Add<Presses>();
  both.Add<Drags>();
  Drag({0, 0}, {40, 0});
  EXPECT_EQ(Heard(), (Words{"button down", "button up", "list begin", "list end", "button exit"}));
  EXPECT_EQ(drags.way, glm::vec2(40, 0));
  Drag({200, 0}, {240, 0});
  EXPECT_EQ(Heard(), (Words{"both down", "both begin", "both up", "both click", "both end", "both exit"}));
  Drag({200, 0}, {206, 0});  // hardly moved
  EXPECT_EQ(Heard(), (Words{"both down", "both up", "both click", "both exit"}));
  Drag({200, 0}, {290, 0});  // left it: no click
  EXPECT_EQ(Heard(), (Words{"both down", "both begin", "both exit", "both up", "both end"}));
}

TEST_F(InputTest, AFingerThatStopsAGlideDoesNotClick) {
  Node& list = Square(root, "list", {0, 0});
  list.Add<Drags>().gliding = true;
  Square(list, "button", {0, 0}).Add<Presses>();
  for (auto& expected : {Words{"button down", "button up", "button exit"},
                         Words{"button down", "button up", "button click", "button exit"}}) {
    input.Press(0, {0, 0});
    input.Release(0, {0, 0});
    Frames();
    EXPECT_EQ(Heard(), expected);
  }
}

TEST_F(InputTest, WhatATapDestroysHearsNothingMore) {
  Node& page = Square(root, "page", {0, 0});
  Node& close = Square(page, "close", {0, 0});
  close.Add<Presses>().victim = page;
  close.Add<Presses>();
  input.Press(0, {0, 0});
  input.Release(0, {0, 0});
  Frames();
  EXPECT_EQ(Heard(), (Words{"close down", "close down", "close up", "close up", "close click"}));
}

TEST_F(InputTest, APauseLiftsTheFingersWithoutAClick) {
  Square(root, "button", {0, 0}).Add<Presses>();
  input.Press(0, {0, 0});
  Frames();
  Stage.Pause(true);
  EXPECT_EQ(Heard(), (Words{"button down", "button up", "button exit"}));
  EXPECT_TRUE(input.Fingers().empty());
  input.Release(0, {0, 0});  // comes late
  Frames();
  EXPECT_TRUE(Heard().empty());
}

TEST_F(InputTest, TwoFingersPinchAndTwist) {
  float change = 0;
  int pinches_ended = 0, twists_ended = 0;
  input.Pinched.Add([&](const PinchEvent& event) { change += event.deltaPinch; });
  input.PinchEnded.Add([&] { ++pinches_ended; });
  input.TwistEnded.Add([&] { ++twists_ended; });
  input.Press(0, {0, 0});
  input.Press(1, {100, 0});
  Frames();
  EXPECT_EQ(input.Fingers().size(), 2u);
  for (float x : {103.f, 140.f, 160.f}) {  // the first step might be a tremble
    input.Move(1, {x, 0});
    Frames();
  }
  EXPECT_NEAR(change, 57, 0.01);
  input.Release(0, {0, 0});
  Frames();
  EXPECT_EQ(pinches_ended, 1);
  EXPECT_EQ(twists_ended, 0);
  input.Press(2, {160, 100});
  Frames();
  input.Move(2, {60, 0});
  Frames();
  input.Release(1, {160, 0});
  Frames();
  EXPECT_EQ(pinches_ended, 1);
  EXPECT_EQ(twists_ended, 1);
}

TEST_F(InputTest, AWheelThatNoListTakesZoomsSmoothly) {
  std::vector<float> steps;
  int ended = 0;
  input.Pinched.Add([&](const PinchEvent& event) { steps.push_back(event.deltaPinch); });
  input.PinchEnded.Add([&] { ++ended; });
  input.Wheel({5, 5}, {0, 1});
  RunFor(0.5);
  EXPECT_GT(steps.size(), 4u);
  EXPECT_NEAR(std::accumulate(steps.begin(), steps.end(), 0.f), 100, 0.01);
  EXPECT_EQ(ended, 1);
}

TEST_F(InputTest, TheSelectedNodeGetsTheKeyboardUntilATapElsewhere) {
  Node& field = Square(root, "field", {0, 0});
  auto& writes = field.Add<Writes>();
  input.Select(&field);
  input.Type("茶");
  input.Press(0, {0, 0});  // on the field itself: stays selected
  Frames();
  EXPECT_EQ(writes.text, "茶");
  EXPECT_EQ(input.Selected(), &field);
  input.Release(0, {0, 0});
  input.Press(0, {300, 0});
  Frames();
  EXPECT_EQ(Heard(), (Words{"field select", "field deselect"}));
  input.Type("x");
  Frames();
  EXPECT_EQ(writes.text, "茶");
}

TEST_F(InputTest, BackGoesDownAndUpInTheirOwnFramesUnlessAFieldKeepsIt) {
  input.KeyDown({Key::Escape});
  Frames();
  EXPECT_TRUE(input.BackWentDown() && !input.BackWentUp());
  input.KeyDown({Key::Escape});  // repeated while held
  Frames();
  EXPECT_FALSE(input.BackWentDown());
  input.KeyUp({Key::Escape});
  Frames();
  EXPECT_TRUE(input.BackWentUp());
  Node& field = Square(root, "field", {0, 0});
  field.Add<Writes>().keeps_back = true;
  input.Select(&field);
  input.KeyDown({Key::Escape});
  input.KeyUp({Key::Escape});
  Frames();
  EXPECT_FALSE(input.BackWentDown() || input.BackWentUp());
}

TEST_F(InputTest, ClippedAndPassingThingsTakeNoTaps) {
  Node& behind = Square(root, "behind", {0, 0});
  Node& group = root.Add("group");
  Node& front = Square(group, "front", {0, 0});
  auto hits = [&] {
    Words names;
    for (Node* node : input.NodesAt({20, 20})) names.push_back(node->Name());
    return names;
  };
  const Words both{"front", "behind"}, one{"behind"};
  EXPECT_EQ(hits(), both);
  EXPECT_EQ(input.NodeAt({20, 20}), &front);
  auto hidden = [&](auto hide, auto show) {
    hide();
    EXPECT_EQ(hits(), one);
    show();
    EXPECT_EQ(hits(), both);
  };
  hidden([&] { front.Get<TouchArea>()->takesTaps = false; },
         [&] { front.Get<TouchArea>()->takesTaps = true; });
  auto& taps = group.Add<TapGroup>();
  hidden([&] { taps.takesTaps = false; }, [&] { taps.takesTaps = true; });
  group.SetSize({30, 30});
  group.Add<Mask>();
  EXPECT_EQ(hits(), one);
  behind.SetLast();
  EXPECT_EQ(input.NodeAt({5, 5}), &behind);
}

TEST_F(InputTest, OfTwoQuickTapsTheSecondWasMeantForWhatWasThereAtTheFirst) {
  auto show = [&](const char* name, bool shown = true) { root.Find(name)->SetActive(shown); };
  struct Case {
    const char* meanwhile;
    std::function<void()> happens;
    Words taken;
    glm::vec2 at{20, 20};
    double later = 0.3;
    bool back = false;
  };
  const Words nobody{}, button{"button click"}, popup{"popup click"};
  const Case cases[] = {
      {"nothing", [] {}, button},
      {"nothing, and it falls on what stood beside it", [] {}, {"neighbour click"}, {80, 0}},
      {"a popup comes", [&] { show("popup"); }, nobody},
      {"a popup comes, and the finger waits", [&] { show("popup"); }, popup, {20, 20}, 0.9},
      {"a popup comes, and the finger goes elsewhere", [&] { show("popup"); }, popup, {-100, 0}},
      {"what lies below is uncovered", [&] { show("button", false); }, nobody},
      {"another row moves up", [&] { root.Find("row")->SetLast(), root.Find("row")->SetLocalPosition({}); },
       nobody},
      {"it is filled anew", [&] { input.Renew(*root.Find("button")); }, nobody},
      {"a mask comes and goes", [&] { show("mask"), RunFor(0.1), show("mask", false); }, button},
      {"a popup comes under a mask", [&] { show("popup"), show("mask"), RunFor(0.6), show("mask", false); },
       popup},
      {"a list is moved",
       [&] {
         show("popup"), Drag({0, 500}, {0, 550});
       },
       popup},
      {"one back button lies under another",
       [&] { show("button", false); },
       {"below click"},
       {20, 20},
       0.3,
       true},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.meanwhile);
    input.LeadsBack = [&each](const Node&) { return each.back; };
    while (Node* node = root.Child(0)) node->DestroyNow();
    for (auto& [name, at, size] : {std::tuple("below", glm::vec2(0), 300),
                                   {"button", {0, 0}, 300},
                                   {"neighbour", {100, 0}, 100},
                                   {"row", {0, 400}, 100},
                                   {"list", {0, 500}, 100},
                                   {"popup", {0, 0}, 600},
                                   {"mask", {0, 0}, 1400}}) {
      Node& node = Square(root, name, at);
      node.SetSize(glm::vec2(size));
      if (node.Name() == "list")
        node.Add<Drags>();
      else if (node.Name() != "mask")
        node.Add<Presses>();
      node.SetActive(size < 600);
    }
    RunFor(1);
    Tap({0, 0});
    EXPECT_EQ(std::exchange(heard, {}).at(2), "button click");
    each.happens();
    Frames();
    RunFor(each.later);
    heard.clear();
    Tap(each.at);
    std::erase_if(heard, [](auto& word) { return !word.ends_with(" click"); });
    EXPECT_EQ(Heard(), each.taken);
  }
}

TEST_F(InputTest, WhoeverKeepsTappingMeansIt) {
  Square(root, "button", {0, 0}).Add<Presses>();
  RunFor(1);
  Tap({0, 0});
  Square(root, "popup", {0, 0}).Add<Presses>();
  double came = Stage.Clock.Now(), taken = 0;
  for (heard.clear(); taken == 0 && Stage.Clock.Now() < came + 10; RunFor(0.4)) {
    Tap({0, 0});
    if (std::ranges::count(std::exchange(heard, {}), "popup click")) taken = Stage.Clock.Now() - came;
  }
  EXPECT_GT(taken, 2) << "an impatient finger taps several times";
  EXPECT_LT(taken, 4);
}

// A guide that any touch ends asks in its update, when a quick tap is over already.
TEST_F(InputTest, ASlowFrameDoesNotMakeATapItsOwnSecondOne) {
  RunFor(1);
  for (double shown : {-0.1, 0.0, -0.1, -0.9}) {
    shown += Stage.Clock.Now() + 1 / 60.0;
    input.Press(0, {0, 0});
    input.Release(0, {0, 0});
    Frames();
    heard.push_back(input.PressMeant(shown) ? "meant" : "not");
  }
  EXPECT_EQ(Heard(), (Words{"meant", "not", "not", "meant"}));
}

TEST_F(InputTest, ATapMadeByTheAppReachesACoveredNodeAtOnce) {
  Node& button = Square(root, "button", {0, 0});
  button.Add<Presses>();
  Square(root, "cover", {0, 0});
  input.Tap(button);
  EXPECT_EQ(Heard(), (Words{"button down", "button up", "button click"}));
}

}  // namespace
}  // namespace citywalk
