/*
 * Drives the coin wheel, the share sheet and dish ordering against a server whose answers are
 * changed through Faults.Order, then checks the screen, the shared file or the callbacks. Answers
 * and animations need simulated time, so steps are followed by RunFor, and a fault has to be
 * ordered before the tap or command that asks the server. The cases at the end start no app and
 * call price, sorting, rectangle and angle functions directly.
 */
#include "app/newcomers/walk/simu_travel_guide.hpp"
#include "app/rewards/coins/activity_pages.hpp"
#include "app/rewards/coins/lottery_gui.hpp"
#include "app/rewards/sharing/share_gui.hpp"
#include "app/shop/food/fine_food_ctrl.hpp"
#include "app/shop/food/fine_food_order_gui.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"
#include "host/base/files.hpp"
#include "host/input/input.hpp"
#include "start_fixture.hpp"

namespace citywalk {
namespace {

class CoinsTest : public StartTest {
 protected:
  CoinsTest() {
    Enter();
    TipManager::Instance->CloseNewPop();  // there is no map here
  }
  // Clears earlier orders so that only this one shapes the draw: slot 3 with award 8 sets "id" to
  // 8 and "index" to 3. It returns right after the tap, so the caller must run time until the disc
  // stops.
  void Draw(int slot, int award) {
    Server->Faults.Order("clear");
    Server->Faults.Order(fmt::format(R"(/luckdraw/get-award set {{"id":{},"index":{}}})", award, slot));
    Click("Pointer");
  }
  float DiscAngle() {
    // fmod keeps the sign, so a disc at -90 gives -90 here and 270 after the correction below,
    // comparable with slot * 45.
    float angle = std::fmod(
        GuiManager::Instance->GetGui("LotteryGui")->node().FindDeep("Disc")->LocalAngles().z, 360.f);
    return angle < 0 ? angle + 360 : angle;
  }
};

TEST_F(CoinsTest, TheDrawnSlotStopsUnderThePointer) {
  SettingService::Instance->SetGuideComplete(GuideType::Lottery);
  GuiManager::Instance->Open<LotteryGui>();
  RunFor(3);
  // Slots are 45 degrees apart, so slot 3 stops at 135 and slot 5 at 225. Award 0 is left through
  // NextBtn instead of GetAwardBtn.
  for (auto [slot, award] : {std::pair(3, 8), {5, 9}, {0, 0}}) {
    Draw(slot, award);
    RunFor(9);
    EXPECT_NEAR(DiscAngle(), slot * 45, 0.5) << slot;
    Click(award ? "GetAwardBtn" : "NextBtn");
    RunFor(1);
  }
  // Whoever leaves while it turns finds it still.
  Draw(3, 8);
  // Two seconds is well short of the nine given to a full draw, so the page closes in mid-turn.
  RunFor(2);
  GuiManager::Instance->Close<LotteryGui>();
  RunFor(1);
  GuiManager::Instance->Open<LotteryGui>();
  RunFor(3);
  EXPECT_NEAR(DiscAngle(), 0, 0.5);
  Draw(5, 9);
  RunFor(9);
  EXPECT_NEAR(DiscAngle(), 225, 0.5);
}

TEST_F(CoinsTest, AWheelWhoseSlotsDidntComeCanStillBeTurned) {
  SettingService::Instance->SetGuideComplete(GuideType::Lottery);
  Server->Faults.Order("/luckdraw/get-award-list refuse 1");
  GuiManager::Instance->Open<LotteryGui>();
  RunFor(3);
  // With the slot list refused, the name, number and unit in the expected text have to come from
  // this answer.
  Server->Faults.Order(
      R"(/luckdraw/get-award set {"id":8,"index":3,"name":"听雨茶楼茶券","num":1,"unit":"张"})");
  Click("Pointer");
  RunFor(9);
  EXPECT_TRUE(sight::FindText("获得听雨茶楼茶券1张"));
}

TEST_F(CoinsTest, EachAppGetsWhatItCanUse) {
  struct Case {
    SharePlatform platform;
    ShareParams shared;
    // After sharing, the text of shared.txt must contain has and must not contain lacks.
    const char *has, *lacks;
  } cases[] = {
      {SharePlatform::WeChat, {.text = "来"}, "\"title\"", "wxUserName"},  // the area's name
      {SharePlatform::QQ, {.text = "来", .title = "同游"}, "\"title\":\"送你\"", "同游"},
      {SharePlatform::QZone,
       {.imagePathUrl = "http://a/b.png", .imagePath = "/c.png"},
       "imageUrl",
       "imagePath"},
      {SharePlatform::WeChat,
       {.contentType = ShareContentType::MiniProgram, .title = "茶", .wxminiPath = "/foods?id=1"},
       "wxUserName",
       "imagePath"},
  };
  for (auto& each : cases) {
    Node& page = GuiManager::Instance->GetGui("MainGui")->node();
    GuiManager::Instance->CreateUINode<ThirdShareGui>(&page);
    RunFor(0.5);
    // Taking the first sheet works because the one from the previous round is gone by then, as the
    // last check of each round confirms.
    Ref<ThirdShareGui> sheet = page.GetBelow<ThirdShareGui>().at(0);
    sheet->SetCommonArgs(each.shared);
    // The title given for QQ must win over the common one, so 同游 may not reach the file.
    if (each.platform == SharePlatform::QQ) sheet->SetQQCommonArgs(ShareContentType::Text, {.title = "送你"});
    sheet->InitData(each.platform);
    RunFor(0.5);
    std::string shared = ReadFile(Phone / "shared.txt");
    EXPECT_THAT(shared, testing::HasSubstr(each.has));
    EXPECT_THAT(shared, testing::Not(testing::HasSubstr(each.lacks)));
    EXPECT_FALSE(sheet) << "it goes with the outcome";
  }
}

TEST_F(CoinsTest, ADishIsSoldOutOnItsOwnPageOnly) {
  GuiManager::Instance->Open("FoodDetailGui", {301});
  RunFor(2);
  ASSERT_TRUE(sight::Find("BuyBtn"));
  Server->Faults.Order(R"(/food/food-detail set {"stock":0})");
  // The other dish goes first: its empty stock must leave the button of 301 alone. In reverse
  // order the button would already be gone when 305 is checked.
  for (int dish : {305, 301}) {
    Core::Instance->SendCommand(CtrlName::FineFoodCtrl, CmdName::FineFood_CheckStock,
                                {CheckPackageStockEvent{.PackageId = dish, .BuyNum = 1}});
    RunFor(1);
    EXPECT_EQ(sight::Find("BuyBtn") != nullptr, dish != 301);
  }
}

TEST_F(CoinsTest, AnOrderNeedsTheStockThatIsThere) {
  std::string heard;
  Core::Instance->AddObserver(NotificationName::FineFood_HasNoStock, [&](const Args&) { heard += "none "; });
  auto ask = [&](int number) {
    Core::Instance->SendCommand(
        CtrlName::FineFoodCtrl, CmdName::FineFood_CheckStock,
        {CheckPackageStockEvent{
            .PackageId = 305,
            .BuyNum = number,
            .FailCallabck = [&](int stock) { heard += fmt::format("fails {} ", stock); },
            .SucceedCallabck = [&](int stock) { heard += fmt::format("works {} ", stock); }}});
    RunFor(1);
  };
  ask(2);
  ask(3);
  Server->Faults.Order(R"(/food/food-detail set {"stock":0})");
  ask(1);
  Server->Faults.Order("clear");
  Server->Faults.Order("/food/food-detail refuse");
  ask(1);
  // Two of 305 can be had and three cannot, with 2 reported both times. Zero stock sends the
  // notification before the failure callback, while a refused request fails with -1 and sends
  // none.
  EXPECT_EQ(heard, "works 2 fails 2 none fails 0 fails -1 ");
}

TEST_F(CoinsTest, WhoLeavesBeforeTheStockIsKnownOrdersNothing) {
  auto confirm = [this](int food) {
    GuiManager::Instance->Open<FineFoodOrderGui>({FoodOrderDto{.id = food, .price = 1, .maxNum = 9}});
    RunFor(1);
    sight::Find("ProtocolToggle")->Get<Toggle>()->SetIsOn(true);
  };
  auto confirming = [] { return GuiManager::Instance->GetGuiOpen("FineFoodOrderGui"); };
  confirm(301);
  Click("Submit");
  RunFor(2);
  EXPECT_FALSE(confirming()) << "the order is placed";

  // The answer takes 3 seconds, so it arrives after the page for 301 has closed and the one for
  // 302 has opened; the 5 seconds below run past it.
  Server->Faults.Order("/food/food-detail slow 3");
  confirm(301);
  Click("Submit");
  GuiManager::Instance->Close<FineFoodOrderGui>();
  RunFor(1);
  confirm(302);
  RunFor(5);
  EXPECT_TRUE(confirming()) << "the answer for one dish has ordered the next";
}

// The button that buys a dish lies under the one that confirms the order.
TEST_F(CoinsTest, WhoTapsOnWhileTheOrderIsPlacedIsNotAskedForAnother) {
  GuiManager::Instance->Open("FoodDetailGui", {301});
  RunFor(1);
  Click("BuyBtn");
  RunFor(1);
  sight::Find("ProtocolToggle")->Get<Toggle>()->SetIsOn(true);
  // The position is taken once, up front, so later taps still hit the same spot after Submit has
  // gone.
  glm::vec2 at = sight::CenterOf(*sight::Find("Submit"));
  for (int tap = 0; tap < 4; ++tap) {
    Touch(at);
    RunFor(0.25);
  }
  EXPECT_TRUE(sight::FindText("已下单"));
  RunFor(1);
  EXPECT_FALSE(GuiManager::Instance->GetGuiOpen("FineFoodOrderGui"));
}

TEST(PricesTest, TotalsAreRoundedToTheFen) {
  // Neither 9.9 nor 0.1 is exact as a float, so the total must be rounded before it is printed,
  // and 29.7 shows no trailing zero.
  EXPECT_EQ((FoodOrderDto{.price = 9.9f, .buyNum = 3}.BuyPrice()), "29.7");
  EXPECT_EQ((FoodOrderDto{.price = 0.1f, .buyNum = 3}.BuyPrice()), "0.3");
}

TEST(TasksTest, WhatCanBeClaimedComesFirst) {
  std::vector<GradeTaskDto> tasks = {
      {.id = 1, .is_complete = true, .is_get = true}, {.id = 2}, {.id = 3, .is_complete = true}, {.id = 4}};
  ActivityCommonTaskGui::Sort(tasks);
  std::string ids;
  for (auto& task : tasks) ids += std::to_string(task.id);
  // Task 3 is complete and unclaimed, so it leads; 2 and 4 are unfinished and keep their order; 1
  // is already claimed and goes last.
  EXPECT_EQ(ids, "3241");
}

TEST(SharedPictureTest, IsTheFrameWithoutItsRim) {
  Rect shot = ShareGui::ShotRectOf({600, 900}, {750, 1334});
  // Across, the picture is centred: 90 + 570 + 90 = 750, with 30 trimmed from the frame's 600. Its
  // height loses 40.8 of 900.
  EXPECT_EQ(shot.Min, glm::vec2(90, 408));
  EXPECT_NEAR(shot.Size.x, 570, 0.01);
  EXPECT_NEAR(shot.Size.y, 859.2, 0.01);
}

TEST(WalkTest, TheMarkerTurnsFromNorth) {
  // The angle runs clockwise from the positive y axis, from the first point towards the second, in
  // degrees.
  EXPECT_FLOAT_EQ(SimuTravelGuide::Angle({0, 0}, {0, 1}), 0);
  EXPECT_FLOAT_EQ(SimuTravelGuide::Angle({0, 0}, {1, 0}), 90);
  EXPECT_FLOAT_EQ(SimuTravelGuide::Angle({0, 0}, {0, -1}), 180);
}

}  // namespace
}  // namespace citywalk
