#include "../framework/kernel_fixture.hpp"
#include "app/ar/camera/identify_figure_helper.hpp"
#include "app/ar/scene/explore_role_item_gui.hpp"
#include "host/data/bundle.hpp"
#include "host/device/device.hpp"
#include "host/layout/layout.hpp"

namespace citywalk {
namespace {

using Fate = ThrownBall::Fate;

Fate Throw(glm::vec3 from, glm::vec3 to, glm::vec3 figure, glm::vec2 direction) {
  ThrownBall ball(from, to, Seen(figure, direction).z - 5.5f, direction);
  Fate fate = Fate::Flies;
  while (fate == Fate::Flies) fate = ball.Fly(1 / 60.0f, figure);
  return fate;
}

TEST(ThrowTest, ABallMeetsWhatThePhoneLooksAt) {
  glm::vec3 ahead{0, 1, 14}, right{14, 1, 0.5f}, hand{0, -1.2f, 5.5f}, up{0, 0.2f, 5.5f};
  struct Case {
    glm::vec3 To, Figure;
    glm::vec2 Direction;
    Fate Ends;
  };
  for (auto& [to, figure, direction, ends] :
       {Case{up, ahead, {0, 0}, Fate::Hits}, Case{up, right, {88, 0}, Fate::Hits},
        Case{up, right, {0, 0}, Fate::Misses}, Case{up, ahead, {180, 0}, Fate::Misses},
        Case{{1.8f, -0.6f, 5.5f}, ahead, {0, 0}, Fate::Misses}})
    EXPECT_EQ(Throw(hand, to, figure, direction), ends) << to.x << " " << direction.x;
}

TEST(ThrowTest, AFigureStandsWhereItsPointSays) {
  EXPECT_EQ(FigurePlace("", 120, 30, 0), glm::vec3(0, 1, 14));
  EXPECT_EQ(FigurePlace("junk", 120, 30, 0), glm::vec3(0, 1, 14));
  auto east =
      FigurePlace(R"({"Ar": "120.001,30", "Height": 0})", 120, 30, 0);  // far away: as near as the others
  EXPECT_NEAR(east.x, 22, 0.1);
  EXPECT_NEAR(east.z, 0, 0.1);
  EXPECT_NEAR(FigurePlace(R"({"Ar": "120.001,30"})", 120, 30, 90).z, 22, 0.1);  // the visitor looks east
}

class IdentifyTest : public HostTest {};

TEST_F(IdentifyTest, ACodeHasSixteenHexDigits) {
  EXPECT_EQ(IdentifyFigureHelper::Reference("f000000000000000"), 0xF000'0000'0000'0000u);
  for (const char* code : {"", "F00000000000000", "F0000000000000000", "G000000000000000"})
    EXPECT_FALSE(IdentifyFigureHelper::Reference(code)) << code;
}

// What the sample's points ask for is in view where its picture was taken, and not before.
TEST_F(IdentifyTest, WhatIsAskedForIsFoundByTurning) {
  auto pictures = Bundle::Open(PACKED_FILES "/app/AssetBundles/Android/ui");
  SetPictureSource([&](const std::string& name) { return pictures->Load(AssetKind::Picture, name); });
  auto page =
      Layouts([](const std::string& name) -> std::optional<std::string> {
        if (name == "style") return "<style/>";
        return R"(<Node.CameraPicture width="750" height="1334" pictures="street1, street2, street3" strips="1, 2">
                          <RawImage name="1" width="1476" height="1720"/><RawImage name="2" width="1476" height="1720"/>
                          </Node.CameraPicture>)";
      }).Load("street");
  Stage.Root.Add(std::move(page));
  auto& seen = *Stage.Root.GetBelow<CameraPicture>()[0];
  auto hash = [&](float right) {
    auto& attitude = Stage.Device.Attitude;
    attitude.Turn(glm::vec2(right, 0) - attitude.Direction());
    seen.OnLateUpdate();
    return IdentifyFigureHelper::Hash(seen);
  };
  struct Target {
    const char* Code;
    float Right;
  };
  constexpr int kLimit = 12;  // the sample server's
  for (auto& [code, right] : {Target{"ffff55f775750000", 18}, Target{"ffaffbfbdada0000", 54}}) {
    auto wanted = *IdentifyFigureHelper::Reference(code);
    EXPECT_GT(IdentifyFigureHelper::Distance(hash(0), wanted), kLimit);
    EXPECT_LE(IdentifyFigureHelper::Distance(hash(right + 0.5f), wanted), kLimit);
  }
  SetPictureSource(nullptr);
}

}  // namespace
}  // namespace citywalk
