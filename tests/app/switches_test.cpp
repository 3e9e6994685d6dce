#include "app/rewards/sharing/share_tour_gui.hpp"
#include "app/shop/records/received_package.hpp"
#include "app/town/area/lbs_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "host/device/device.hpp"
#include "host/input/input.hpp"
#include "start_fixture.hpp"

namespace citywalk {
namespace {

// The ways that are closed for now
class SwitchesTest : public StartTest {
 protected:
  void EnterWith(const char* name) {
    ASSERT_TRUE(CoreSettings::Set(name, true));
    name_ = name;
    ServePictures();
    Enter();
    TipManager::Instance->CloseNewPop();
  }
  ~SwitchesTest() override { CoreSettings::Set(name_, false); }
  static bool Opened(const char* page) { return GuiManager::Instance->GetGuiOpen(page); }
  const char* name_ = "";
};

TEST_F(SwitchesTest, TheWheelStandsOnTheVisitorsOwnPage) {
  EnterWith("SwitchLottery");
  GuiManager::Instance->Open("MineGui");
  RunFor(3);
  Click("Lottery");
  RunFor(2);
  EXPECT_TRUE(Opened("LotteryGui"));
}

TEST_F(SwitchesTest, HelpLeadsToTheWalkAtHome) {
  EnterWith("ReNoviceGuideGui");
  GuiManager::Instance->Open("SelfGuidedTourGui");
  RunFor(3);
  Click("HelpBtn");
  RunFor(2);
  EXPECT_TRUE(Opened("NoviceExperienceGui"));
}

TEST_F(SwitchesTest, ADialogueCanLeaveThePagesBehindIt) {
  ServePictures();
  Enter();
  TipManager::Instance->CloseNewPop();
  for (bool toMap : {true, false}) {
    CoreSettings::ReBagDlgToMap = toMap;
    GuiManager::Instance->Open("FigureDetailGui", {1, true});
    RunFor(3);
    GuiManager::Instance->Open("RoleDialogGui", {1});
    RunFor(3);
    EXPECT_TRUE(Opened("RoleDialogGui"));
    EXPECT_EQ(Opened("FigureDetailGui"), !toMap);
    GuiManager::Instance->Close("RoleDialogGui");
    RunFor(1);
  }
  CoreSettings::ReBagDlgToMap = true;
}

TEST_F(SwitchesTest, ACardThatIsWonCanLookAsIfItWerent) {
  ServePictures();
  Enter();
  TipManager::Instance->CloseNewPop();
  for (auto& hidden : {std::vector<int>{}, {2}, {1}}) {
    CoreSettings::ReGet = hidden;
    GuiManager::Instance->Open("FigureDetailGui", {1, true});
    RunFor(3);
    EXPECT_EQ(sight::FindText("未知线索") != nullptr, hidden == std::vector{1});
    GuiManager::Instance->Close("FigureDetailGui");
    RunFor(1);
  }
  CoreSettings::ReGet.clear();
}

TEST_F(SwitchesTest, ACardCanBeSharedAsAPicture) {
  EnterWith("ReShareUI");
  GuiManager::Instance->Open("FigureDetailGui", {1, true});
  RunFor(3);
  Click("ShareBtn");
  RunFor(3);
  EXPECT_TRUE(Opened("ShareGui"));
  EXPECT_TRUE(sight::Find("DownloadBtn"));
}

TEST_F(SwitchesTest, ATourCanBeRecommendedToAFriend) {
  EnterWith("ReShareUI");
  GuiManager::Instance->Open("PackageDetailGui", {101});
  RunFor(2);
  auto tour = std::make_shared<PackageTourInfoDto>(
      PackageTourInfoDto{.id = 101, .name = "水巷慢行", .gallery = {"place/bridge.png"}});
  Core::Instance->PostNotification(NotificationName::Package_RefreshInfo, {tour});
  RunFor(2);
  Touch(sight::CenterOf(*sight::Find("TopView/ShareBtn")));
  RunFor(3);
  EXPECT_TRUE(sight::Find("ShareWX"));
  EXPECT_FALSE(sight::Find("ShareQQ"));
  GuiManager::Instance->Close("PackageDetailGui");
  RunFor(1);
  EXPECT_FALSE(sight::Find("ShareWX"));
}

TEST_F(SwitchesTest, APackageIsGivenOnceItsOwnShareHasGoneOut) {
  ServePictures();
  Enter();
  TipManager::Instance->CloseNewPop();
  auto package = std::make_shared<ReceivePackageDto>(
      ReceivePackageDto{.id = 7, .goods = ReceivePackageGoodDto{.name = "水巷慢行", .price = 29}});
  SettingService& settings = *SettingService::Instance;
  GuiManager::Instance->Open<ShareTourGui>({package});
  RunFor(2);
  Click("ShareTourGui/Close");
  RunFor(1);
  EXPECT_FALSE(settings.GetRecordBeShared(7));
  GuiManager::Instance->Open<ShareTourGui>({package});
  RunFor(2);
  Click("ShareWX");
  RunFor(3);
  EXPECT_TRUE(settings.GetRecordBeShared(7));
  EXPECT_FALSE(Opened("ShareTourGui"));
}

}  // namespace
}  // namespace citywalk
