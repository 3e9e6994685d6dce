#include "host/stage/node.hpp"

#include "fixture.hpp"
#include "host/stage/tween.hpp"

namespace citywalk {
namespace {

std::vector<std::string> calls;

class Recorder : public Component {
 public:
  void OnCreate() override { Say("create"); }
  void OnEnable() override { Say("enable"); }
  void OnStart() override { Say("start"); }
  void OnUpdate() override { Say("update"); }
  void OnDisable() override { Say("disable"); }
  void OnDestroy() override { Say("destroy"); }

 private:
  void Say(const char* what) { calls.push_back(node().Name() + " " + what); }
};
HOST_COMPONENT(Recorder);

class Thrower : public Component {
 public:
  void OnUpdate() override { throw std::runtime_error("broken step"); }
};
HOST_COMPONENT(Thrower);

class Remover : public Component {
 public:
  Ref<Node> victim;
  void OnUpdate() override {
    if (victim) victim->DestroyNow();
  }
};
HOST_COMPONENT(Remover);

class NodeTest : public HostTest {
 protected:
  NodeTest() { calls.clear(); }
  Node& root = Stage.Root;
};

TEST_F(NodeTest, LifeOfAComponent) {
  Node& parent = root.Add("P");
  parent.SetActive(false);
  parent.Add("a").Add<Recorder>();
  Frames();
  EXPECT_TRUE(calls.empty());
  parent.SetActive(true);
  EXPECT_EQ(calls, (std::vector<std::string>{"a create", "a enable"}));
  Frames();
  parent.SetActive(false);
  Frames();
  parent.SetActive(true);
  parent.Destroy();
  EXPECT_EQ(calls, (std::vector<std::string>{"a create", "a enable", "a start", "a update", "a disable",
                                             "a enable"}));
  Frames();
  EXPECT_EQ(calls.back(), "a destroy");
}

TEST_F(NodeTest, AThrowingStepLosesThatStepOnly) {
  root.Add("bad").Add<Thrower>();
  root.Add("good").Add<Recorder>();
  int errors = ErrorsLogged();
  Frames(2);
  EXPECT_EQ(ErrorsLogged(), errors + 2);
  EXPECT_EQ(std::ranges::count(calls, "good update"), 2);
}

TEST_F(NodeTest, DestroyedNowMeansNoFurtherStepAndNoHandle) {
  Remover& remover = root.Add("r").Add<Remover>();
  Node& victim = root.Add("v");
  victim.Add<Recorder>();
  remover.victim = victim;
  Frames();
  EXPECT_FALSE(remover.victim);
  EXPECT_EQ(std::ranges::count(calls, "v update"), 0);
  EXPECT_EQ(root.Find("v"), nullptr);
}

TEST_F(NodeTest, FindsByPathInactiveOnesTooButGloballyOnlyActiveOnes) {
  Node& canvas = root.Add("_MainRoot").Add("Canvas");
  Node& button = canvas.Add("Image").Add("Text (1)").Add("LawBtn");
  canvas.Find("Image")->SetActive(false);
  EXPECT_EQ(canvas.Find("Image/Text (1)/LawBtn"), &button);
  EXPECT_EQ(canvas.FindDeep("LawBtn"), &button);
  EXPECT_EQ(Stage.Find("_MainRoot/Canvas"), &canvas);
  EXPECT_EQ(Stage.Find("Canvas"), &canvas);
  EXPECT_EQ(Stage.Find("LawBtn"), nullptr);
}

TEST_F(NodeTest, RectanglesFollowTheirAnchors) {
  Node& parent = root.Add("p");
  parent.SetSize({400, 200});
  Node& child = parent.Add("c");
  child.SetAnchors({0, 0}, {1, 1});
  child.SetOffsets({10, 20}, {-30, -40});
  EXPECT_EQ(child.Size(), glm::vec2(360, 140));
  EXPECT_EQ(child.LocalPosition(), glm::vec3(-10, -10, 0));
  parent.SetSize({500, 200});
  EXPECT_EQ(child.Size(), glm::vec2(460, 140));

  child.PinToEdge(Node::Edge::Top, 15, 50);
  EXPECT_EQ(child.Height(), 50);
  EXPECT_EQ(child.WorldCorners()[1].y, 100 - 15);

  child.SetAnchors({0, 1}, {0, 1});  // the rectangle follows its anchors, the offsets stay
  child.SetPivot({0, 1});
  child.SetAnchoredPosition({8, -8});
  child.SetSize({100, 60});
  EXPECT_EQ(child.WorldCorners()[0], glm::vec3(-242, 32, 0));
}

TEST_F(NodeTest, ANewParentKeepsTheLocalPlaceOrTheWorlds) {
  Node &a = root.Add("a"), &b = root.Add("b"), &node = a.Add("n");
  a.SetLocalPosition({100, 0, 0});
  b.SetLocalPosition({0, 50, 0});
  b.SetScale(2);
  node.SetLocalPosition({5, 5, 0});
  node.SetParent(b);
  EXPECT_EQ(node.Position(), glm::vec3(10, 60, 0));
  node.SetParent(a, true);
  EXPECT_EQ(node.Position(), glm::vec3(10, 60, 0));
  EXPECT_EQ(node.LocalScale(), glm::vec3(2));
  a.SetParent(node);  // below itself: refused
  EXPECT_EQ(a.Parent(), &root);
}

TEST_F(NodeTest, AnimationsEndWithTheirNodeAndCanBeStopped) {
  Node &node = root.Add("n"), &other = root.Add("o");
  int completed = 0;
  MoveXTo(node, 100, 0.5f).OnComplete([&] { ++completed; });
  RunFor(0.25);
  EXPECT_NEAR(node.LocalPosition().x, 50, 0.01);
  KillTweens(node);
  RunFor(1);
  EXPECT_NEAR(node.LocalPosition().x, 50, 0.01);
  MoveXTo(other, 1, 0.1f).OnComplete([&] { ++completed; });
  other.Destroy();
  RunFor(1);
  EXPECT_EQ(completed, 0);
  ScaleTo(node, 0, 0).OnComplete([&] { ++completed; });  // no length: still ends in a frame of its own
  EXPECT_EQ(completed, 0);
  Frames();
  EXPECT_EQ(completed, 1);
}

}  // namespace
}  // namespace citywalk
