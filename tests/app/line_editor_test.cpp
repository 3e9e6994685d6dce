#include "app/lines/authoring/map_line_data_service.hpp"
#include "app/map/location/map_service.hpp"
#include "app/map/screen/map_root_gui.hpp"
#include "app/town/area/map_pos_service.hpp"
#include "host/device/device.hpp"
#include "host/input/input.hpp"
#include "start_fixture.hpp"

namespace citywalk {
namespace {

// The content team's editor with the map of the first area.
class LineEditorTest : public StartTest {
 protected:
  LineEditorTest() {
    ServePictures();
    Stage.AssetsFolder = PACKED_FILES "/app";
    Stage.DataFolder = Phone;
    Stage.Device.Answers.Desktop = (Folder / "desktop").string();
    Open();
  }
  void Open() {
    StartApp(Server->Url(), "MapLine");
    RunFor(8);
  }
  MapLineDataService& Data() { return *MapLineDataService::Inst; }

  void Press(char key) {
    Stage.Input.KeyDown({Key(key)});
    Frames(2);
  }
  void Hold(glm::vec2 at, double seconds, PointerButton button = PointerButton::Left) {
    Stage.Input.Press(PointerEvent::kMouse, at, button);
    RunFor(seconds);
    Stage.Input.Release(PointerEvent::kMouse, at);
    Frames(2);
  }
  glm::vec2 Marker(int number) {
    Node* site = sight::FindText(std::to_string(number))->node().Parent();
    return glm::vec2(site->ToWorld({0, 40, 0}));
  }
};

TEST_F(LineEditorTest, StationsAreDrawnMovedAndDeletedByMouse) {
  ASSERT_TRUE(Data().InitDataEnd());
  Hold({0, 0}, 1);
  EXPECT_TRUE(Data().CurLineSites().empty()) << "only who draws changes a line";

  Press('a');
  Hold({-100, 0}, 0.5);
  EXPECT_TRUE(Data().CurLineSites().empty()) << "a short press is none";
  for (float x : {-100, 0, 100}) Hold({x, 0}, 2);
  ASSERT_EQ(Data().CurLineSites().size(), 3u) << "one for each press";

  std::string before = Data().CurLineSites()[2]->pos_in_unity_map;
  glm::vec2 from = Marker(2);
  Stage.Input.Press(PointerEvent::kMouse, from);
  Frames(2);
  Stage.Input.Move(PointerEvent::kMouse, from + glm::vec2(60, 60));
  RunFor(1);
  Stage.Input.Release(PointerEvent::kMouse, from + glm::vec2(60, 60));
  Frames(2);
  EXPECT_EQ(Data().CurLineSites().size(), 3u);
  EXPECT_NE(Data().CurLineSites()[2]->pos_in_unity_map, before);

  std::string last = Data().CurLineSites()[2]->pos_in_unity_map;
  Hold(Marker(1), 0.1, PointerButton::Right);
  ASSERT_EQ(Data().CurLineSites().size(), 2u);
  EXPECT_EQ(Data().CurLineSites()[1]->tourism_site_id, 1);
  EXPECT_EQ(Data().CurLineSites()[1]->pos_in_unity_map, last);
}

TEST_F(LineEditorTest, SavedLinesComeBackAndStandOnTheDesktop) {
  ASSERT_TRUE(Data().CreateLineByGps("10,20|-30,40"));
  EXPECT_FALSE(Data().CreateLineByGps("10,20|here"));
  ASSERT_EQ(Data().CurScenicLines().size(), 2u);
  EXPECT_EQ(Data().CurChooseLineIndex(), 1);
  Press('s');
  auto file = FromJson<std::map<std::string, std::map<std::string, std::string>>>(ReadFile(Data().File()));
  ASSERT_TRUE(file);
  auto& lines = (*file)[Data().CurChooseSceincName()];
  EXPECT_EQ(lines["0"], "");
  auto first = TwoNumbers(lines["1"].substr(0, lines["1"].find('|')));
  ASSERT_TRUE(first);
  EXPECT_NEAR(first->x, 10, 2);
  EXPECT_NEAR(first->y, 20, 2);

  MapLineDataService::Inst = std::make_unique<MapLineDataService>();
  auto loading = Data().LoadCityData();
  RunFor(3);
  EXPECT_EQ(Data().CurLineSites().size(), 2u);

  host().Preferences().Set("AllData", "{broken");
  MapLineDataService::Inst = std::make_unique<MapLineDataService>();
  loading = Data().LoadCityData();
  RunFor(3);
  EXPECT_FALSE(Data().InitDataEnd()) << "or saving would lose them";
}

TEST_F(LineEditorTest, TickedLinesGoButForTheChosenOne) {
  for (int i = 0; i < 4; ++i) Data().AddNewLine();
  Data().ChooseLine(2);
  std::string place = "120.42,30.88";
  EXPECT_EQ(Data().AddSite(place), -1);
  EXPECT_EQ(Data().AddSite(place), 0) << "it stands there already";
  Data().DeleteLineIndexsCache = {1, 2, 3};
  Data().DeleteLine();
  EXPECT_EQ(Data().CurScenicLines().size(), 3u);
  EXPECT_EQ(Data().CurLineSites().size(), 1u);
}

TEST_F(LineEditorTest, TheStoreIsEmptiedOnlyByWhoIsSure) {
  Press('s');
  Press('q');
  RunFor(1);
  EXPECT_TRUE(host().Preferences().Has("AllData"));
  Click("确认");
  RunFor(1);
  EXPECT_FALSE(host().Preferences().Has("AllData"));
}

TEST_F(LineEditorTest, AWayIsRecordedPointByPoint) {
  Click("记录路径");
  for (int i = 0; i < 2; ++i) Hold({0, 100}, 0.1, PointerButton::Right);
  glm::vec2 from = Marker(2) - glm::vec2(0, 40);
  Stage.Input.Press(PointerEvent::kMouse, from);
  Frames(2);
  Stage.Input.Move(PointerEvent::kMouse, from + glm::vec2(50, 0));
  Frames(2);
  Stage.Input.Release(PointerEvent::kMouse, from + glm::vec2(50, 0));
  Press('d');
  float way = 50 / MapService::Instance->CurScale;
  EXPECT_EQ(SettingService::Instance->RouteLine(), fmt::format("0,0|{:.7g},0", way));
}

}  // namespace
}  // namespace citywalk
