#include "../framework/kernel_fixture.hpp"
#include "app/map/overlays/bubble.hpp"
#include "app/map/overlays/map_landmark.hpp"
#include "app/map/overlays/touch_wave_ctr.hpp"
#include "app/map/screen/map_root_gui.hpp"
#include "assets/resource_service.hpp"
#include "host/layout/layout.hpp"

namespace citywalk {
namespace {

class MapOverlaysTest : public KernelTest {
 protected:
  Node& Show(const char* layout) {
    Layouts layouts([layout](const std::string& name) -> std::optional<std::string> {
      return name == "style" ? ReadFile("content/style.xml") : layout;
    });
    return Stage.Root.Add(layouts.Load("Shown"));
  }
};

TEST_F(MapOverlaysTest, OnlyTheNewestBubblePulsesUntilItsMarkerGoes) {
  Node& map = Stage.Root.Add("map");
  map.SetActive(false);
  Node& layer = Stage.Root.Add("BubbleList");
  MapRootGui::Instance = &map.Add<MapRootGui>();
  MapRootGui::Instance->bubbleList = &layer;
  Node& marker = Show("<MapBubble/>");
  auto& bubble = *marker.Get<Bubble>();
  bubble.SetBubble("先来", "1,2");
  RunFor(0.2);
  bubble.SetBubble("你好", "300,-40");
  ASSERT_EQ(layer.ChildCount(), 1);
  Node& said = *layer.Child(0);
  EXPECT_EQ(said.AnchoredPosition(), glm::vec2(300, -40));
  EXPECT_EQ(said.Find("Tip/Plate/Text")->Get<Label>()->Text(), "你好");

  auto scale = [&] { return said.Find("Tip")->LocalScale().x; };
  auto most = [&] {
    float largest = 0;
    for (int i = 0; i < 72; ++i, Frames()) largest = std::max(largest, scale());
    return largest;
  };
  EXPECT_NEAR(most(), 1.1f, 0.001f);
  EXPECT_EQ(marker.Find("Tip")->LocalScale().x, scale());
  RunFor(10);
  EXPECT_EQ(most(), 1) << "it rests while nobody touches the screen";
  Stage.Input.Press(0, {1, 1});
  Frames();
  Stage.Input.Release(0, {1, 1});
  EXPECT_NEAR(most(), 1.1f, 0.02f);
  marker.DestroyNow();
  float last = scale();
  RunFor(0.2);
  EXPECT_EQ(scale(), last);
}

TEST_F(MapOverlaysTest, TheSecondRingFollowsTheFirst) {
  Node& ripple = Show(R"(
      <Node.TouchWaveCtr mWaves="A, B" mSpreadTime="1"><WaveRing name="A"/><WaveRing name="B"/></Node.TouchWaveCtr>)");
  auto moment = [&](const char* ring) {
    return ripple.Find(ring)->Get<WaveRing>()->material->Get("_UpdateTime");
  };
  RunFor(0.35);
  EXPECT_GT(moment("A"), 0.3f);
  EXPECT_EQ(moment("B"), 0);
  RunFor(0.3);
  EXPECT_NEAR(moment("A") - moment("B"), 0.4f, 0.01f);
}

TEST_F(MapOverlaysTest, AMarkerRestsWhileNobodyTouchesTheScreen) {
  Node& marker = Show("<Node.MapPointAi/>");
  RunFor(2);
  EXPECT_GT(marker.LocalScale().x, 1.1f);
  RunFor(30);
  float rests = marker.LocalScale().x;
  EXPECT_NEAR(rests, 1, 0.01f);
  RunFor(2);
  EXPECT_EQ(marker.LocalScale().x, rests);
}

TEST_F(MapOverlaysTest, ALandmarkFitsEachLevel) {
  StartKernel<ResourceService>();
  Node &first = Stage.Root.Add("first"), &second = Stage.Root.Add("second");
  auto& landmark = Stage.Root.Add("landmark").Add<MapLandmark>();
  landmark.ChangeLandmark(1);
  landmark.InitUI({&first, &second});
  RunFor(0.5);
  ASSERT_EQ(first.ChildCount(), 1);
  Node& body = *first.Child(0);
  landmark.Scale(2);
  EXPECT_FLOAT_EQ(body.LocalScale().x, 18.5f);
  EXPECT_EQ(body.LocalPosition(), glm::vec3(176, -146, 42));
  landmark.ChangeLandmark(1);
  EXPECT_EQ(body.Parent(), &second);
  EXPECT_FLOAT_EQ(body.LocalScale().x, 28.3f);
}

}  // namespace
}  // namespace citywalk
