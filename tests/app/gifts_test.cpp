#include "app/mine/share/third_share_gui.hpp"
#include "app/points/area/lbs_service.hpp"
#include "app/rewards/coins/lottery_gui.hpp"
#include "app/rewards/guides/guide_gui.hpp"
#include "app/shop/food/fine_food_ctrl.hpp"
#include "app/shop/food/fine_food_order_gui.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"
#include "start_fixture.hpp"

namespace citywalk {
namespace {

class GiftsTest : public StartTest {
 protected:
  GiftsTest() {
    Enter();
    TipManager::Instance->CloseNewPop();  // there is no map here
  }
  ThirdShareGui::ShareParams Record(SharePlatform target, ShareArgs what) {
    auto record = ThirdShareGui::GetShareContent(target, std::move(what));
    RunFor(0.5);
    return record.Value();
  }
};

TEST(WheelTest, TheDrawnSlotEndsAtThePointer) {
  EXPECT_EQ(LotteryGui::TurnOf(3, 45, 0), -2385);
  EXPECT_EQ(LotteryGui::TurnOf(5, 45, 360 - 3 * 45), -2070);
}

TEST(FoodOrderTest, TheTotalIsExactToTheFen) {
  for (auto [price, number, total] : {std::tuple(9.9f, 3, "29.7"), {0.1f, 3, "0.3"}, {12.5f, 1, "12.5"}})
    EXPECT_EQ(fmt::format("{:.7g}", FoodOrderDto{.price = price, .buyNum = number}.BuyPrice()), total);
}

TEST_F(GiftsTest, AStockCheckTellsHowManyAreLeft) {
  struct Case {
    const char* Stock;
    int Fails, Succeeds;
    const char* Says;
  };
  for (auto& [stock, fails, succeeds, says] :
       {Case{"5", -2, 5, ""}, {"4", 4, -2, "库存不足"}, {"0", 0, -2, "已售罄"}}) {
    Server->Faults.Order(fmt::format(R"(/food/food-detail set {{"stock":{}}})", stock));
    int failed = -2, succeeded = -2;
    Core::Instance->SendCommand(CtrlName::FineFoodCtrl, CmdName::FineFood_CheckStock,
                                {CheckPackageStockEvent{301, 5, [&](int left) { failed = left; },
                                                        [&](int left) { succeeded = left; }}});
    RunFor(0.5);
    EXPECT_EQ(failed, fails) << stock;
    EXPECT_EQ(succeeded, succeeds) << stock;
    if (*says) EXPECT_TRUE(sight::FindText(says));
    RunFor(2);
    Server->Faults.Order("clear");
  }
  Server->Faults.Order("/food/food-detail refuse");
  int failed = -2;
  Core::Instance->SendCommand(CtrlName::FineFoodCtrl, CmdName::FineFood_CheckStock,
                              {CheckPackageStockEvent{301, 5, [&](int left) { failed = left; }, {}}});
  RunFor(0.5);
  EXPECT_EQ(failed, -1) << "a server in trouble has sold nothing out";
  EXPECT_FALSE(sight::FindText("已售罄"));
}

TEST_F(GiftsTest, EachSocialAppGetsItsOwnRecord) {
  auto text = [](auto& record, const char* key) { return record[key].template As<std::string>().value_or(""); };
  ShareArgs card = {.contentType = ShareContentType::MiniProgram,
                    .text = "t",
                    .url = "http://a",
                    .imagePath = "file.png",
                    .imagePathUrl = "http://b/c.png",
                    .wxminiPath = "/p",
                    .qqShareInfo = QQShareInfo{.title = "给 QQ", .text = "q"}};
  auto chat = Record(SharePlatform::WeChat, card), qq = Record(SharePlatform::QQ, card);
  auto& area = LBSService::Instance->CurrCityScenic();
  EXPECT_EQ(text(chat, "title"), area ? area->name : "");
  EXPECT_NE(text(chat, "wxUserName"), "");
  EXPECT_EQ(text(chat, "siteUrl"), "http://a");
  EXPECT_EQ(text(chat, "imageUrl"), "http://b/c.png");
  EXPECT_EQ(text(chat, "imagePath"), "");
  EXPECT_EQ(text(qq, "title"), "给 QQ");
  EXPECT_EQ(text(qq, "text"), "q");
  EXPECT_EQ(text(qq, "wxUserName"), "");
}

TEST_F(GiftsTest, AGuideWithoutAPageLeavesTheScreenFree) {
  GuideCtrl::Interrupts = true;
  auto ask = [](GuideType type) {
    Core::Instance->SendCommand(CtrlName::GuideCtrl, CmdName::Guide_OpenByType, {type});
  };
  GuideCtrl::ShowOnce(GuideType::AllFigure);
  RunFor(1);
  EXPECT_TRUE(sight::FindText("线索背包"));
  ask(GuideType::CollectExchange);
  RunFor(1);
  EXPECT_TRUE(sight::FindText("用卡换礼物"));
  EXPECT_FALSE(sight::FindText("线索背包"));
  ask(GuideType::PackageCode);
  RunFor(1);
  EXPECT_FALSE(GuiManager::Instance->GetGuiOpen("GuideGui"));
  GuideCtrl::ShowOnce(GuideType::AllFigure);
  RunFor(1);
  EXPECT_FALSE(GuiManager::Instance->GetGuiOpen("GuideGui")) << "it has been seen";
}

}  // namespace
}  // namespace citywalk
