#include "app/main/main_header.hpp"

#include "../framework/kernel_fixture.hpp"
#include "app/account/user_service.hpp"
#include "app/common/common_ctrl.hpp"
#include "app/main/main_gui_floor.hpp"
#include "app/town/lines/line_service.hpp"
#include "assets/asset_bundle_manager.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/area.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/settings/app_config.hpp"
#include "framework/settings/setting_service.hpp"
#include "host/journey/sight.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
namespace {

class AreaDownloads : public ControllerBase {
 public:
  AnyValue ExecuteCommand(const std::string& command, const Args&) override {
    if (command == CmdName::DownloadArea)
      Entered.push_back({LBSService::Instance->CurrCityScenic()->id, area().FloorId()});
    return {};
  }
  inline static std::vector<std::pair<int, int>> Entered;
};
HOST_COMPONENT(AreaDownloads);

// The bars over the map, with the areas and floors of the sample back end.
class MainBarsTest : public KernelTest {
 protected:
  MainBarsTest() {
    ReadConfig(TEST_DATA "/settings.json");
    Core& core =
        StartKernel<PersistenceService, SettingService, RestService, LBSService, LineService, UserService>();
    core.AddController<CommonCtrl>(CtrlName::CommonCtrl);
    core.AddController<MainCtrl>(CtrlName::MainCtrl);
    core.AddController<AreaDownloads>(CtrlName::AssetDownLoadCtrl);
    AreaDownloads::Entered.clear();
    UserService::Instance->Token = "somebody";
    Stage.Root.Add(AssetBundleManager::GetInstance().LoadLayout("gui", "Feedback"));
  }
  template <class T>
  T& Open(const char* layout) {
    Node& made = Stage.Root.Add(AssetBundleManager::GetInstance().LoadLayout("gui", layout));
    RunFor(1);
    return *made.Get<T>();
  }
  Node& Part(const char* name) { return *Stage.Root.FindDeep(name); }
  void Tap(Node& node) {
    EventTriggerListener::Get(node).OnClick(&node);
    RunFor(1);
  }
  std::string Text(const char* name) { return Part(name).Get<Label>()->Text(); }
};

TEST_F(MainBarsTest, AnotherAreaIsChosenInTheList) {
  Open<MainHeader>("MainHeader");
  EXPECT_EQ(Text("ScenicName"), "枕溪古镇");
  auto& rows = *Part("ScenicList").Get<ItemList>();
  ASSERT_EQ(rows.Count(), 2);
  EXPECT_EQ(rows.node().Height(), 176);
  EXPECT_EQ(rows[1].LocalPosition().y, -88);
  EXPECT_TRUE(rows[0].Find("Line")->ActiveSelf());
  EXPECT_FALSE(rows[1].Find("Line")->ActiveSelf()) << "a line under the last one";

  Tap(*Part("ScenicName").Parent());
  EXPECT_EQ(Part("ScenicPanel").LocalScale().x, 1);
  Tap(Part("HelpBtn"));
  EXPECT_EQ(Part("ScenicPanel").LocalScale().x, 0) << "the page comes back to the map alone";
  Tap(*Part("ScenicName").Parent());
  Tap(rows[0]);
  EXPECT_TRUE(sight::FindText("请选择别的景区!"));
  EXPECT_THAT(AreaDownloads::Entered, testing::IsEmpty());

  Tap(rows[1]);
  EXPECT_EQ(Part("ScenicPanel").LocalScale().x, 0);
  EXPECT_EQ(Text("ScenicName"), "博物馆");
  EXPECT_EQ(AreaDownloads::Entered, (std::vector<std::pair<int, int>>{{36, 1}})) << "not its default floor";
}

TEST_F(MainBarsTest, AVisitorIsAskedToLogIn) {
  UserService::Instance->Token.clear();
  Open<MainHeader>("MainHeader");
  for (Node* button : {Part("ScenicName").Parent(), &Part("SearchBtn")}) {
    Tap(*button);
    EXPECT_TRUE(sight::FindText("您尚未登录")) << button->Name();
    TipManager::Instance->CloseNewPop();
    RunFor(1);
  }
  Tap((*Part("ScenicList").Get<ItemList>())[1]);
  EXPECT_EQ(LBSService::Instance->CurrCityScenic()->id, 35);
}

TEST_F(MainBarsTest, TheHeaderTakesOverOnePlaceAfterASearch) {
  Open<MainHeader>("MainHeader");
  auto shows = [&](const char* place) {
    Core::Instance->PostNotification(NotificationName::RefreshMainHeaderPlaceType, {place});
    return Text("PlaceType");
  };
  EXPECT_EQ(shows("古戏台"), "");
  Core::Instance->SendCommand(CtrlName::MainCtrl, CmdName::Main_ReadyToRefreshSearch);
  EXPECT_EQ(shows("渡口"), "渡口");
  EXPECT_EQ(shows("半亩园"), "渡口");
  Core::Instance->SendCommand(CtrlName::MainCtrl, CmdName::Main_ReadyToRefreshSearch);
  EXPECT_EQ(shows("听雨茶楼"), "听雨茶楼");
  auto& label = *Part("PlaceType").Get<Label>();
  EXPECT_LE(label.PreferredWidth(), label.node().Width());
  EXPECT_FALSE(Part("Placeholder").ActiveSelf());
  Tap(Part("CloseBtn"));
  EXPECT_EQ(Text("PlaceType"), "");
  EXPECT_TRUE(Part("Placeholder").ActiveSelf());
}

class FloorBarTest : public MainBarsTest {
 protected:
  // The floors of these orders
  void Enter(std::vector<int> orders, int chosen) {
    auto scenic =
        std::make_shared<CityScenicsDto>(CityScenicsDto{.id = 7, .map_status = 1, .floor_order = chosen});
    for (int order : orders) scenic->floor_infos.push_back({order + 10, std::to_string(order), order});
    Core::Instance->SendCommand(CtrlName::CommonCtrl, CmdName::SelfGuidedTour_ChangeScenic,
                                {SharedScenic(scenic)});
    Frames();
  }
  // Each floor from the top: its name, "*" when chosen, and where its line is
  std::string Shown(MainGuiFloor& bar) {
    std::string shown;
    for (Node* row : RowsOf(bar)) {
      auto& floor = *row->Get<SingleFloor>();
      shown += floor.floorNum->Text() + (floor.select->ActiveSelf() ? "*" : "") +
               (floor.line->ActiveSelf() ? fmt::format("({}) ", floor.line->AnchoredPosition().y) : " ");
    }
    return shown;
  }
  std::vector<Node*> RowsOf(MainGuiFloor& bar) {
    std::vector<Node*> rows;
    for (int i = 0; i < bar.itemList->Count(); ++i)
      if ((*bar.itemList)[i].ActiveInTree()) rows.push_back(&(*bar.itemList)[i]);
    return rows;
  }
};

TEST_F(FloorBarTest, ShowsTheFloorsOfEachArea) {
  auto& bar = Open<MainGuiFloor>("MainGuiFloor");
  Enter({-1, 1, 2, 3}, 2);
  EXPECT_EQ(Shown(bar), "3(-40) 2*(-56) 1 -1(-48) ");
  EXPECT_EQ(bar.floorBg->picture, bar.floor4);
  Enter({1, 2}, 2);
  EXPECT_EQ(Shown(bar), "2*(-56) 1 ");
  Enter({1, 2, 3, 4, 5, 6}, 6);
  EXPECT_EQ(Shown(bar), "6*(-56) 5(-48) 4(-48) 3(-48) 2(-48) 1 ");
  EXPECT_EQ(bar.floorBg->picture, bar.floor5) << "there is none for six";
  Enter({}, 0);
  EXPECT_EQ(Shown(bar), "");
  EXPECT_THAT(AreaDownloads::Entered, testing::IsEmpty());
}

TEST_F(FloorBarTest, MoreThanFiveFloorsScrollAndTheChosenOneIsInView) {
  auto& bar = Open<MainGuiFloor>("MainGuiFloor");
  Enter({1, 2, 3, 4, 5}, 1);
  float height = bar.floorBg->node().Height();
  for (int chosen : {1, 4, 7}) {
    Enter({1, 2, 3, 4, 5, 6, 7}, chosen);
    RunFor(0.5);
    EXPECT_EQ(bar.floorBg->node().Height(), height);
    EXPECT_TRUE(sight::FindText(std::to_string(chosen))) << chosen;
  }
  EXPECT_FALSE(sight::FindText("1"));
}

TEST_F(FloorBarTest, ATapEntersAFloorAndKeepsIt) {
  auto& bar = Open<MainGuiFloor>("MainGuiFloor");
  Enter({1, 2, 3}, 1);
  Tap(bar.singleFloors[1]->floorNum->node());
  Tap(bar.singleFloors[1]->floorNum->node());
  EXPECT_EQ(Shown(bar), "3(-40) 2*(-56) 1 ");
  EXPECT_EQ(AreaDownloads::Entered, (std::vector<std::pair<int, int>>{{7, 2}}));
  EXPECT_EQ(SettingService::Instance->CityScenicsCode()->floor_order, 2);

  LBSService::Instance->CurrCityScenic()->floor_order = 3;
  bar.SetStartFloor();
  EXPECT_EQ(Shown(bar), "3*(-56) 2(-40) 1 ");
}

}  // namespace
}  // namespace citywalk
