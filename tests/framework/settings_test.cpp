#include "../folder.hpp"
#include "../host/fixture.hpp"
#include "framework/developer/debugger.hpp"
#include "framework/kernel/account.hpp"
#include "framework/kernel/area.hpp"
#include "framework/kernel/core_settings.hpp"
#include "framework/settings/app_config.hpp"
#include "framework/settings/encrypt_helper.hpp"
#include "framework/settings/setting_service.hpp"
#include "host/base/files.hpp"

namespace citywalk {
namespace {

using namespace std::chrono_literals;

// An app that can be started again on the same data.
class SettingsTest : public testing::Test {
 protected:
  SettingsTest() {
    ReadConfig(TEST_DATA "/settings.json");
    account().Token = [this] { return Token; };
    area().Current = [this] { return Current; };
    Start();
  }
  ~SettingsTest() override {
    account() = {};
    area() = {};
  }
  void Start() {
    Services.reset();
    Stage.reset();
    Stage = std::make_unique<Host>();
    Stage->DataFolder = Folder / "";
    Stage->Clock.SetDate(Now);
    Services = std::make_unique<ServiceManager>(Stage->Root);
    Services->AddService<PersistenceService>().Setup();
    Services->AddService<SettingService>().Setup();
  }
  SettingService& Settings() { return *SettingService::Instance; }
  std::string Stored() const { return ReadFile(Folder / "preferences.json"); }

  TestFolder Folder;
  std::unique_ptr<Host> Stage;
  std::unique_ptr<ServiceManager> Services;
  Date Now{1'716'170'400s};
  std::string Token = "token";
  std::shared_ptr<CityScenicsDto> Current = std::make_shared<CityScenicsDto>(CityScenicsDto{.id = 35});
};

TEST_F(SettingsTest, FirstStart) {
  EXPECT_EQ(Settings().MusicVolume(), 0.5f);
  EXPECT_TRUE(Settings().Shake());
  EXPECT_EQ(Settings().MainRouteId(), 1);
  EXPECT_EQ(Settings().ChooseUserLineId(), 0);
  EXPECT_EQ(Settings().GetSearchHistory(), nullptr);
  EXPECT_EQ(Settings().Version(), "1.0.0");
  EXPECT_LT(Settings().PoiVirtualArriveColdTime(), Now);
}

TEST_F(SettingsTest, SurviveARestart) {
  Settings().SetUserName("小明");
  Settings().SetToken("secret");
  Settings().SetShake(false);
  Settings().SetChatPos({1, 2.5f, 0});
  Settings().SetPoiVirtualArriveColdTime(Now + 10min);
  Settings().SetChooseUserLineId(2);
  Settings().SetInteractiveMode(InteractiveMode::OnlyWatch);
  Settings().SetLineSilent(true);
  Settings().SetSelfGuideRecordShare(7);
  Settings().SetVersion("1.2.0");
  EXPECT_TRUE(Settings().SetGuideComplete(GuideType::Lottery));
  EXPECT_FALSE(Settings().SetGuideComplete(GuideType::Lottery));
  EXPECT_THAT(Stored(), testing::Not(testing::HasSubstr("secret")));

  Start();
  EXPECT_EQ(Settings().UserName(), "小明");
  EXPECT_EQ(Settings().Token(), "secret");
  EXPECT_FALSE(Settings().Shake());
  EXPECT_EQ(Settings().ChatPos(), glm::vec3(1, 2.5f, 0));
  EXPECT_EQ(Settings().PoiVirtualArriveColdTime(), Now + 10min);
  EXPECT_EQ(Settings().InteractiveMode(), InteractiveMode::OnlyWatch);
  EXPECT_TRUE(Settings().IsLineSilent());
  EXPECT_EQ(Settings().Version(), "1.2.0");
  EXPECT_TRUE(Settings().IsGuideComplete(GuideType::Lottery));
  EXPECT_TRUE(Settings().GetRecordBeShared(7));
  Settings().CheckGuideRecordShare({8});
  EXPECT_FALSE(Settings().GetRecordBeShared(7));
}

TEST_F(SettingsTest, ADamagedRecordStartsFromDefaults) {
  std::string key = "app/UserData/SettingData.json";
  for (std::string entry : {std::string("no hex"), std::string("00112233445566778899AABBCCDDEEFF"),
                            *EncryptHelper::AESEccryptStr("{\"Shake\":fal")}) {
    Settings().SetShake(false);
    ASSERT_TRUE(Stage->Preferences().Has(key));
    Stage->Preferences().Set(key, entry);
    Start();
    EXPECT_TRUE(Settings().Shake());
    Settings().SetTipMapCount(3);
    Start();
    EXPECT_EQ(Settings().TipMapCount(), 3);
  }
}

// They had the data folder's path in the key; the present one's is the newest.
TEST_F(SettingsTest, SurviveAMovedDataFolder) {
  auto store = [this](const std::string& folder, const char* name) {
    Stage->Preferences().Set(folder + "/UserData/SettingData.json",
                             *EncryptHelper::AESEccryptStr(fmt::format(R"({{"UserName":"{}"}})", name)));
  };
  store("/former/place", "小明");
  Start();
  EXPECT_EQ(Settings().UserName(), "小明");
  Settings().SetUserName("小红");
  Start();
  EXPECT_EQ(Settings().UserName(), "小红");

  Stage->Preferences().Clear();
  store("/a", "小明");
  store((Folder / "").string(), "小红");
  store("/z", "小刚");
  Start();
  EXPECT_EQ(Settings().UserName(), "小红");
}

TEST_F(SettingsTest, ReadsWhatOtherVersionsStored) {
  Stage->Preferences().Set(
      "app/UserData/SettingData.json",
      *EncryptHelper::AESEccryptStr(R"({"UserName":null,"MusicVolume":0.25,"NoLongerKnown":{"a":1},
      "InteractiveMode":{"12":1},"PoiVirtualArriveColdTime":"0001-01-01T00:00:00","CityScenics":null,
      "SearchHistory":{"35":[{"PlaceType":3,"PlaceId":9,"Name":"码头","CacheTime":"2024-05-20T09:00:00.1234567+08:00"}]}})"));
  Start();
  EXPECT_EQ(Settings().MusicVolume(), 0.25f);
  EXPECT_EQ(Settings().AudioVolume(), 0.5f);
  EXPECT_LT(Settings().PoiVirtualArriveColdTime(), Now);
  ASSERT_TRUE(Settings().GetSearchHistory());
  EXPECT_EQ(Settings().GetSearchHistory()->at(0).PlaceType, PlaceType::Toilet);
}

TEST_F(SettingsTest, TheChosenLineIsStoredOnceAFrame) {
  Settings().SetTipMapCount(1);
  std::string before = Stored();
  for (int line : {1, 2, 3}) Settings().SetChooseUserLineId(line);
  EXPECT_EQ(Stored(), before);
  Stage->Frame(1 / 60.0);
  EXPECT_NE(Stored(), before);
  Start();
  EXPECT_EQ(Settings().ChooseUserLineId(), 3);
  Token = "";
  EXPECT_EQ(Settings().ChooseUserLineId(), 0);
}

TEST_F(SettingsTest, RemindersBelongToAUser) {
  EXPECT_FALSE(Settings().Remind());
  Settings().SetRemind(true);
  EXPECT_FALSE(Settings().Remind());
  Settings().SetUserName("a");
  EXPECT_TRUE(Settings().Remind());
  Settings().SetRemind(false);
  Settings().SetUserName("b");
  EXPECT_TRUE(Settings().Remind());
  Settings().SetUserName("a");
  EXPECT_FALSE(Settings().Remind());
}

TEST_F(SettingsTest, TheNextVisitorHasEverythingExplained) {
  for (auto guide : {GuideType::PrvacyPermit, GuideType::Map}) Settings().SetGuideComplete(guide);
  Settings().SetIsGuideVedio(true);
  Settings().SetUserName("another");
  EXPECT_FALSE(Settings().IsGuideComplete(GuideType::Map));
  EXPECT_FALSE(Settings().IsGuideVedio());
  EXPECT_TRUE(Settings().IsGuideComplete(GuideType::PrvacyPermit)) << "the phone agreed before the login";
}

TEST_F(SettingsTest, SearchHistory) {
  auto places = [this] {
    std::vector<int> ids;
    for (auto& search : *Settings().GetSearchHistory()) ids.push_back(search.PlaceId);
    return ids;
  };
  for (int place = 1; place <= 11; ++place) Settings().CacheSearchHistory({.PlaceId = place});
  EXPECT_EQ(places(), (std::vector{2, 3, 4, 5, 6, 7, 8, 9, 10, 11}));
  Settings().CacheSearchHistory({.PlaceId = 5});
  EXPECT_EQ(places(), (std::vector{2, 3, 4, 6, 7, 8, 9, 10, 11, 5}));

  Stage->Clock.SetDate(Now + 23h);
  Settings().CacheSearchHistory({.PlaceId = 20});
  EXPECT_EQ(places().size(), 10u);
  Stage->Clock.SetDate(Now + 25h);
  EXPECT_EQ(places(), std::vector{20});

  Current = std::make_shared<CityScenicsDto>(CityScenicsDto{.id = 36});
  EXPECT_EQ(Settings().GetSearchHistory(), nullptr);
  Current->id = 35;
  Settings().ClearSearchHistory();
  EXPECT_TRUE(Settings().GetSearchHistory()->empty());
  Settings().CacheSearchHistory({.PlaceId = 5});
  Settings().SetUserName("another");
  EXPECT_EQ(Settings().GetSearchHistory(), nullptr) << "they have looked for nothing yet";
  Current = nullptr;
  Settings().CacheSearchHistory({});
  EXPECT_EQ(Settings().GetSearchHistory(), nullptr);
}

TEST_F(SettingsTest, AnAreaWithFloorsStartsOnItsOwn) {
  Current->map_status = 1;
  Current->default_floor_id = 4;
  Current->floor_infos = {{3, "F1", 1}, {4, "B1", -1}};
  Settings().SetCityScenicsCode(Current);
  EXPECT_EQ(Current->floor_order, -1);
  Current->floor_order = 1;
  Settings().SetCityScenicsCode(Current);
  Start();
  EXPECT_EQ(Settings().CityScenicsCode()->floor_order, 1);
}

TEST_F(SettingsTest, WhoAsksForADevelopersLinesGetsThem) {
  for (auto [name, written] : {std::pair("ReSite", false), {"DebugFloor", true}}) {
    WriteFile(Folder / "s.json", fmt::format(R"({{"Switches": {{"{}": true}}}})", name));
    ReadConfig(Folder / "s.json");
    EXPECT_EQ(std::exchange(Debugger::EnableLog, false), written) << name;
    CoreSettings::Set(name, false);
  }
}

}  // namespace
}  // namespace citywalk
