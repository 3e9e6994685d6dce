#include "../host/fixture.hpp"
#include "framework/performance_manager.hpp"
#include "host/layout.hpp"
#include "host/screen.hpp"

namespace citywalk {
namespace {

TEST_F(HostTest, TheDrawingScoreIsToldOnce) {
  Stage.Screen.Open({.Width = 375, .Height = 667});
  Layouts layouts([](const std::string& name) -> std::optional<std::string> {
    if (name == "style") return "<style/>";
    return R"(<PerformanceManager mesh="Test"><MeshGraphic name="Test" active="false"/></PerformanceManager>)";
  });
  Node& measured = Stage.Root.Add(layouts.Load("Measured"));
  Frames();
  std::vector<float> scores;
  measured.Get<PerformanceManager>()->ValveChanged.Add(&measured,
                                                       [&](float score) { scores.push_back(score); });
  measured.Find("Test")->Get<MeshGraphic>()->SetTriangles(
      {{{0, 0}, {0, 0}}, {{20, 0}, {1, 0}}, {{0, 20}, {0, 1}}});
  Frames(10);
  EXPECT_TRUE(scores.empty());
  Frames(20);
  ASSERT_EQ(scores.size(), 1u);
  EXPECT_GT(scores[0], 0);
  EXPECT_EQ(scores[0], PerformanceManager::TestScore);
}

}  // namespace
}  // namespace citywalk
