#include "../framework/kernel_fixture.hpp"
#include "app/map/download/asset_bundle_load_ctrl.hpp"
#include "app/town/area/lbs_service.hpp"
#include "assets/resource_service.hpp"
#include "framework/feedback/http_busyness.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/area.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/encrypt_helper.hpp"
#include "framework/settings/setting_service.hpp"
#include "host/data/json.hpp"
#include "host/journey/sight.hpp"

namespace citywalk {
namespace {

// Popups ask it to let go of the touch mask.
class TouchCtrl : public ControllerBase {
 public:
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override {
    if (command == CmdName::SetTouchEnable) PostNotification(NotificationName::SetTouchEnableEvent, args);
    return {};
  }
};
HOST_COMPONENT(TouchCtrl);

// Whoever enters an area, from the command to the map screen, against a server that can break.
class AreaDownloadTest : public KernelTest {
 protected:
  AreaDownloadTest() {
    Stage.DataFolder = Folder / "data";
    StartKernel<PersistenceService, SettingService, ResourceService, LBSService>();
    Core::Instance->AddController<TouchCtrl>(CtrlName::CommonCtrl);
    Stage.Root.Add(AssetBundleManager::GetInstance().LoadLayout("gui", "Feedback"));
    Core::Instance->AddController<AssetBundleLoadCtrl>(CtrlName::AssetDownLoadCtrl);
    Core::Instance->AddObserver(NotificationName::InitMap, {[this](const Args&) {
                                  ++Maps;
                                  HttpBusyness::GetInstance().BusynessCountDescending({0, BusyType::Map});
                                }});
    Core::Instance->AddObserver(NotificationName::OpenMainFooterPanel,
                                {[this](const Args& args) { Tab = args.Get<int>(0); }});
    area().Current = [this] { return Chosen; };
    Choose(35);
    Frames(2);
  }
  ~AreaDownloadTest() override { area() = {}; }

  void Choose(int id, int floor = 0) {
    Chosen = std::make_shared<CityScenicsDto>();
    Chosen->id = id;
    Chosen->map_status = floor ? 1 : 0;
    Chosen->floor_order = floor;
  }
  static std::string Content() { return ReadFile("tests/data/dots.zip"); }
  void Publish(const std::string& folder, const std::vector<std::string>& names,
               const std::string& index = ABConfigData::AB_AREAINFOS) {
    AbInfo info{.Version = "1.0.7"};
    for (auto& name : names) {
      info.AbFileInfos.push_back({.FileName = name,
                                  .FileSize = std::ssize(Content()),
                                  .MD5 = EncryptHelper::MD5File("tests/data/dots.zip"),
                                  .Url = std::filesystem::path(name).filename()});
      AddFile(Root + folder + info.AbFileInfos.back().Url, Content());
    }
    AddFile(Root + folder + index, ToJson(info));
  }
  void Enter() { Core::Instance->SendCommand(CtrlName::AssetDownLoadCtrl, CmdName::DownloadArea); }
  ShowPop* Question() {
    for (auto* popup : Stage.Root.GetBelow<ShowPop>())
      if (popup->node().ActiveInTree()) return popup;
    return nullptr;
  }
  // The visitor got out of everything that the download had raised.
  void ExpectCalm() {
    EXPECT_EQ(HttpBusyness::GetInstance().BusynessCount(), 0);
    EXPECT_FALSE(GuiManager::Instance->GetGuiOpen("AreaLoadingGui"));
    EXPECT_FALSE(TipManager::Instance->MaskGo->ActiveSelf());
  }

  std::string Root = "assetBundles/SeAreaRelease/Android/";
  std::filesystem::path Saved = Folder / "data/AssetBundles";
  std::shared_ptr<CityScenicsDto> Chosen;
  int Maps = 0, Tab = 0;
};

TEST_F(AreaDownloadTest, EveryFaultThatPassesEndsInOneMap) {
  Publish("35/", {"area_35_1", "area_35_2", "area_35_fx", "area_35_manifest"});
  for (const char* fault :
       {"", "* cut 1", "* drop 3", "* away 2", "* error 2", "* slow 3 1", "area_35_2 junk 1"}) {
    SCOPED_TRACE(fault);
    std::string order = fault;
    if (order.starts_with("area")) order = "/" + Root + "35/" + order;
    Maps = 0;
    if (!order.empty()) Server->Faults.Order(order);
    Enter();
    RunFor(8);
    EXPECT_EQ(Maps, 1);
    ExpectCalm();
    EXPECT_EQ(Folder.Names("data/AssetBundles"), "area_35_1 area_35_2 area_35_fx area_35_manifest");
    EXPECT_FALSE(AssetBundleManager::GetInstance().ExistAssetAsync("area_35_manifest"));
    // As after another start of the app
    for (const char* name : {"area_35_1", "area_35_2", "area_35_fx"})
      AssetBundleManager::GetInstance().UnloadAssetBundle(name, true);
    std::filesystem::remove_all(Saved);
    Core::Instance->SendCommand(CtrlName::AssetDownLoadCtrl, CmdName::ClearScene);
    Server->Faults.Order("clear");
  }
}

TEST_F(AreaDownloadTest, WhatIsThereAndWholeIsKept) {
  Publish("35/", {"area_35_1", "area_35_2"});
  std::filesystem::create_directories(Saved);
  WriteFile(Saved / "area_35_1", Content());
  WriteFile(Saved / "area_35_2", Content().substr(9));
  auto before = last_write_time(Saved / "area_35_1");
  int sent = Stage.Http.Sent();
  Enter();
  RunFor(2);
  EXPECT_EQ(Maps, 1);
  EXPECT_EQ(Stage.Http.Sent() - sent, 2);  // the index and the damaged file
  EXPECT_EQ(last_write_time(Saved / "area_35_1"), before);
  EXPECT_EQ(ReadFile(Saved / "area_35_2"), Content());
  Enter();  // the map tab again
  RunFor(1);
  EXPECT_EQ(Maps, 2);
  EXPECT_EQ(Stage.Http.Sent() - sent, 2);
}

TEST_F(AreaDownloadTest, AnotherTabInTheMiddleAndBack) {
  Publish("35/", {"area_35_1", "area_35_2"});
  Publish("36/", {"area_36_1"});
  Server->Faults.Order("/" + Root + "35/area_35_1 slow 5");
  Enter();
  RunFor(1);
  EXPECT_TRUE(GuiManager::Instance->GetGuiOpen("AreaLoadingGui"));
  Enter();
  RunFor(0.1);
  Choose(36);
  Enter();
  RunFor(1);
  EXPECT_EQ(Maps, 1);
  Choose(35);
  Enter();
  RunFor(8);
  EXPECT_EQ(Maps, 2);
  EXPECT_TRUE(AssetBundleManager::GetInstance().ExistAssetAsync("area_35_1"));
  ExpectCalm();
}

TEST_F(AreaDownloadTest, WhatCantBeHadEndsInAQuestion) {
  Publish("35/", {"area_35_1", "area_35_2"});
  for (const char* path : {"35/AbCloudInfos.json error", "35/area_35_1 error", "35/area_35_1 junk"}) {
    SCOPED_TRACE(path);
    Server->Faults.Order("clear");
    Server->Faults.Order("/" + Root + path);
    Enter();
    RunFor(3);
    ASSERT_TRUE(Question());
    EXPECT_EQ(Maps, 0);
    EXPECT_EQ(HttpBusyness::GetInstance().BusynessCount(), 0);
    Question()->OnCancleClick();
    RunFor(1);
    EXPECT_EQ(Tab, 1);
    ExpectCalm();
  }
  Enter();
  RunFor(3);
  Server->Faults.Order("clear");
  Question()->OnOkClick();
  RunFor(3);
  EXPECT_EQ(Maps, 1);
  ExpectCalm();
}

// After another start of the app
TEST_F(AreaDownloadTest, AMapThatIsThereOpensWithoutItsIndex) {
  Publish("35/", {"area_35_1"});
  Enter();
  RunFor(2);
  EXPECT_EQ(Maps, 1);
  for (const char* fault : {"away", "error", "junk", "slow 40"}) {
    SCOPED_TRACE(fault);
    auto& ctrl = *Core::Instance->GetController<AssetBundleLoadCtrl>(CtrlName::AssetDownLoadCtrl);
    ctrl.node().Remove(*DownloadAssetBundle::Instance);
    ctrl.ExecuteCommand(CmdName::ClearScene, {});
    AssetBundleManager::GetInstance().UnloadAssetBundle("area_35_1", true);
    Server->Faults.Order("clear");
    Server->Faults.Order("/" + Root + "35/AbCloudInfos.json " + fault);
    Maps = 0;
    Enter();
    RunFor(8);
    EXPECT_EQ(Maps, 1);
    ExpectCalm();
  }
}

TEST_F(AreaDownloadTest, WhatCannotBeKeptIsNotCalledAnInterruption) {
  Publish("35/", {"area_35_1"});
  std::filesystem::create_directories(Saved.parent_path());
  WriteFile(Saved, "");  // where the folder should be
  Enter();
  RunFor(3);
  ASSERT_TRUE(Question());
  EXPECT_TRUE(sight::FindText("地图无法保存到手机"));
  std::filesystem::remove(Saved);
  Question()->OnOkClick();
  RunFor(3);
  EXPECT_EQ(Maps, 1);
  ExpectCalm();
}

TEST_F(AreaDownloadTest, ALogoutEndsIt) {
  Publish("35/", {"area_35_1", "area_35_2"});
  for (const char* fault : {"35/AbCloudInfos.json slow 2 1", "35/area_35_1 slow 2 1"}) {
    Server->Faults.Order("/" + Root + fault);
    Enter();
    RunFor(1);
    Core::Instance->PostNotification(NotificationName::Logout);
    RunFor(3);
    EXPECT_EQ(Maps, 0);
    EXPECT_FALSE(Question());
    ExpectCalm();
  }
  Enter();
  RunFor(1);
  EXPECT_EQ(Maps, 1);
}

TEST_F(AreaDownloadTest, NamesThatLeaveTheFolderAreRefused) {
  Publish("35/", {"../area_35_1", "area_35_2", "/tmp/area_35_3"});
  std::filesystem::create_directories(Saved);
  WriteFile(Folder / "data/area_35_1", "the visitor's own");
  Enter();
  RunFor(2);
  EXPECT_EQ(Maps, 1);
  EXPECT_EQ(Folder.Names("data/AssetBundles"), "area_35_2");
  EXPECT_EQ(ReadFile(Folder / "data/area_35_1"), "the visitor's own");
}

TEST_F(AreaDownloadTest, AFloorHasItsOwnFolder) {
  Publish("35/b2/", {"area_35_b2_1"});
  Choose(35, -2);
  Enter();
  RunFor(2);
  EXPECT_EQ(Maps, 1);
  EXPECT_EQ(Folder.Names("data/AssetBundles"), "35 35/b2 35/b2/area_35_b2_1");
  EXPECT_TRUE(AssetBundleManager::GetInstance().ExistAssetAsync("35/b2/area_35_b2_1"));
}

// One index for all areas, of which the default one comes while nobody waits for it.
TEST_F(AreaDownloadTest, OneIndexMayHoldAllAreas) {
  Core::ReMapSeparate = false;
  Root = "assetBundles/AreaRelease/Android/";
  Publish("", {"area_35_1", "area_36_1"});
  Core::Instance->SendCommand(CtrlName::AssetDownLoadCtrl, CmdName::DownloadScene);
  RunFor(1);
  EXPECT_EQ(Folder.Names("data/AssetBundles"), "area_35_1");
  EXPECT_EQ(Maps, 0);
  int sent = Stage.Http.Sent();
  for (int id : {35, 36}) {
    Choose(id);
    Enter();
    RunFor(1);
  }
  EXPECT_EQ(Maps, 2);
  EXPECT_EQ(Stage.Http.Sent() - sent, 1);  // the other area's file
  Core::ReMapSeparate = true;
}

TEST_F(AreaDownloadTest, PatchesComeInTheirOrderOnceTheVisitorAgrees) {
  Root = "assetBundles/Fix/Android/";
  AddFile(Root + ABConfigData::AB_PATCHINFOS,
          R"({"patches": [{"patch": {"name": "spring"}}, {"patch": {"name": "summer"}}]})");
  Publish("spring/", {"lanterns"}, ABConfigData::AB_CHANGEINFOS);
  Publish("summer/", {"boats"}, ABConfigData::AB_CHANGEINFOS);
  GuiManager::Instance->CreateUINode("FixPatchLoadingGui", Core::Instance->node());
  Frames();
  int finished = 0;
  Core::Instance->AddObserver(NotificationName::InitFixPatchFinished, {[&](const Args&) { ++finished; }});
  Core::Instance->GetController<AssetBundleLoadCtrl>(CtrlName::AssetDownLoadCtrl)->LoadPatchInfos();
  for (const char* patch : {"", "spring"}) {
    RunFor(1);
    EXPECT_EQ(SettingService::Instance->PatchName(), patch);
    ASSERT_TRUE(Question());
    EXPECT_TRUE(sight::FindText("应用有版本可供更新(文件大小0MB)"));
    Question()->OnOkClick();
  }
  RunFor(1);
  EXPECT_EQ(SettingService::Instance->PatchName(), "summer");
  EXPECT_FALSE(sight::Find("Slider"));
  Core::Instance->PostNotification(NotificationName::FixPatchLoadingGuiOpen);
  Core::Instance->PostNotification(NotificationName::ABDownloadProgress, {0.456f});
  Frames();
  EXPECT_TRUE(sight::FindText("正在下载中46%..."));
  EXPECT_EQ(SettingService::Instance->Version(), "1.0.7");
  EXPECT_TRUE(AssetBundleManager::GetInstance().ExistAssetAsync("boats"));
  EXPECT_EQ(finished, 1);
  ExpectCalm();
}

}  // namespace
}  // namespace citywalk
