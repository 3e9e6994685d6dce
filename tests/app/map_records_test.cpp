#include "../framework/kernel_fixture.hpp"
#include "app/map/levels/map_info_service.hpp"
#include "app/map/location/map_service.hpp"
#include "app/points/layers/point_layer.hpp"
#include "app/town/area/map_pos_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "app/town/records/click_poi_dto.hpp"
#include "framework/kernel/area.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
namespace {

// A map of 1000 × 600 pixels whose reference points lie 200 × 100 pixels and a tenth of a degree apart.
MapDto Level() {
  return {.pixel_width = 1000,
          .pixel_height = 600,
          .reference_loc1 = "120,30",
          .reference_loc2 = "120.1,30.1",
          .reference_pixel1 = "-100,-50",
          .reference_pixel2 = "100,50"};
}

class MapRecordsTest : public KernelTest {
 protected:
  MapRecordsTest() {
    StartKernel<PersistenceService, SettingService, RestService, LineService>();
    Core::_MoniAng = 0;
    MapPosService::Instance().ResetLocationInfos();
  }
  ~MapRecordsTest() override {
    MapPosService::Instance().ResetLocationInfos();
    Core::_MoniAng = 19000;
    Core::ReMapPtRot = false;
    Core::ReMapParam = nullptr;
    area() = {};
  }
  static void Levels(std::initializer_list<MapDto> levels) {
    MapPosService::Instance().ResetLocationInfos();
    for (auto& level : levels) MapPosService::Instance().AddLocationInfos(level);
  }
};

TEST_F(MapRecordsTest, PlacesAndPixelsAgreeBothWays) {
  MapDto mirrored = Level();  // its second point lies left of the first
  std::swap(mirrored.reference_pixel1, mirrored.reference_pixel2);
  MapDto roof = Level();  // counts in parts of the picture
  roof.reference_loc1 = roof.reference_loc2 = "0";
  struct Case {
    const char* What;
    MapDto Map;
    int Angle;
    glm::dvec2 Place;
    glm::vec2 Pixel;
  };
  for (auto& [what, map, angle, place, pixel] : std::initializer_list<Case>{
           {"plain", Level(), 0, {120.05, 30.05}, {0, 0}},
           {"second point", Level(), 0, {120.1, 30.1}, {100, 50}},
           {"mirrored", mirrored, 0, {120.1, 30.1}, {-100, -50}},
           {"a quarter turn", Level(), 9000, {120.06, 30.05}, {0, 20}},
           {"under a roof", roof, 0, {0.5, 0.5}, {0, 0}},
           {"its upper left corner", roof, 0, {0, 1}, {-500, 300}},
       }) {
    SCOPED_TRACE(what);
    Core::_MoniAng = angle;
    Levels({map});
    auto& places = MapPosService::Instance();
    glm::vec2 found = places.GetMapPos(0, place.x, place.y);
    EXPECT_LT(glm::distance(found, pixel), 0.05f) << found.x << " " << found.y;
    EXPECT_LT(glm::distance(places.GetLatitudeAndLongitude(0, pixel), glm::vec2(place)), 2e-5f);
  }
}

TEST_F(MapRecordsTest, TurnedReferencesAreTurnedBackFirst) {
  MapDto map = Level();
  map.dp = std::make_shared<MapParam>(MapParam{.Tag = 1, .Ref = "120,30|50,-100|120.1,30.1|-50,100"});
  Core::ReMapParam = map.dp;
  Core::ReMapPtRot = true;
  Core::_MoniAng = 9000;
  Levels({map});
  auto& places = MapPosService::Instance();
  EXPECT_LT(glm::distance(places.GetMapPos(0, 120.1, 30.1), {-50, 100}), 0.01f);
  EXPECT_LT(glm::distance(places.GetLatitudeAndLongitude(0, {-50, 100}), {120.1f, 30.1f}), 2e-5f);
}

TEST_F(MapRecordsTest, APointKnowsItsPixelsOnceTheMapIsThere) {
  ExploreDto point;
  point.pos_in_unity_map = "120.05,30.05";
  EXPECT_EQ(point.PosInMapUI(), "");
  Levels({Level()});
  EXPECT_EQ(point.PosInMapUI(), "0,0");
  MapDto moved = Level();
  moved.reference_pixel1 = "0,0";
  Levels({moved});
  EXPECT_EQ(point.PosInMapUI(), "50,25");
  for (const char* unreadable : {"", "120.05", "120.05,x", "120.05;30.05"}) {
    point.pos_in_unity_map = unreadable;
    EXPECT_EQ(point.PosInMapUI(), "") << unreadable;
  }
  EXPECT_EQ(MapPosService::Instance().GetMapPos(1, 120, 30), glm::vec2(0));  // no such level
}

TEST_F(MapRecordsTest, PixelsBecomePartsOnlyOnce) {
  PlaceDto place;
  place.pos_in_unity_map = "30,80";
  place.InitPos(120, 160);
  EXPECT_EQ(place.pos_in_unity_map, "0.25,0.5");
  place.InitPos(7, 7);
  EXPECT_EQ(place.pos_in_unity_map, "0.25,0.5");
}

// Shown points

TEST_F(MapRecordsTest, ConditionsLatchOneAfterTheOther) {
  LineService& lines = *LineService::Instance;
  auto point = FromJson<ExploreDto>(R"({"show_condition": [{"type": 4, "dlgs_id": 7},
      {"type": 2, "poi_type": 1, "poi_id": 3}, {"type": 5, "play_role_ids": [2, 3]}]})");
  lines.SetMapLine(std::make_shared<LineInfo>(
      *FromJson<LineInfo>(R"({"sites": [{"tourism_site_id": 3, "is_complete": true}]})")));
  storyRoom().RoleId = 3;
  EXPECT_FALSE(point->IsShow());
  EXPECT_FALSE(point->show_condition->at(1).isComplete);  // not asked yet
  lines.MapLine()->complete_dlg = {7};
  EXPECT_TRUE(point->IsShow());
  lines.SetMapLine(nullptr);
  storyRoom().RoleId = 0;
  EXPECT_TRUE(point->IsShow());  // what has been seen stays
}

TEST_F(MapRecordsTest, EachKindOfPointHasItsOwnRuleForFloors) {
  auto building = std::make_shared<CityScenicsDto>(
      CityScenicsDto{.map_status = 1, .floor_order = 1, .floor_infos = {{11, "1F", 1}, {12, "2F", 2}}});
  area().Current = [=] { return building; };
  LineService::Instance->floor_id = 1;
  auto shown = [](auto point, int floor) {
    point.floor_id = floor;
    return point.IsShow();
  };
  ExploreDto free, bound;
  bound.show_condition.emplace();
  struct Case {
    int Floor;
    bool Place, Service, Free, Bound, Site;
  };
  for (auto& [floor, place, service, any, ruled, site] : std::initializer_list<Case>{
           {0, true, false, true, false, false},
           {11, true, true, true, true, true},
           {12, false, false, true, false, false},
       }) {
    SCOPED_TRACE(floor);
    EXPECT_EQ(shown(PlaceDto(), floor), place);
    EXPECT_EQ(shown(PublicPlaceDto(), floor), service);
    EXPECT_EQ(shown(free, floor), any);
    EXPECT_EQ(shown(bound, floor), ruled);
    EXPECT_EQ(shown(LineSite(), floor), site);
  }
  building->map_status = 0;
  EXPECT_TRUE(shown(PublicPlaceDto(), 12));
  EXPECT_TRUE(shown(LineSite(), 12));
}

// Markers

std::shared_ptr<DataPlace> Place(int id, std::string at, bool group = false) {
  auto item = std::make_shared<DataPlace>();
  auto place = std::make_shared<PlaceDto>();
  place->id = id;
  place->pos_in_unity_map = std::move(at);
  item->placeDto = {place};
  if (group) item->placeTogetherDto = std::make_shared<PlaceTogetherDto>();
  return item;
}

std::shared_ptr<DataExplore> Explore(int id, std::string at, bool group = false) {
  auto item = std::make_shared<DataExplore>();
  auto point = std::make_shared<ExploreDto>();
  point->id = id;
  point->pos_in_unity_map = std::move(at);
  item->exploreDto = {point};
  if (group) item->exploreTogetherDto = std::make_shared<RouteExploreTogetherDto>();
  return item;
}

SharedPoint Service(int id, PlaceType kind) {
  auto point = std::make_shared<PublicPlaceDto>();
  point->id = id;
  point->placeType = kind;
  return std::make_shared<DataPublic>(point);
}

TEST_F(MapRecordsTest, ASightAtAnExplorationPointSharesItsMarkerForGood) {
  PointLayer layer(1);
  auto found = Explore(1, "1,1"), group = Explore(2, "2,2", true);
  layer.AddPointItems(PointType::Explore, {found, group});
  layer.AddPointItems(PointType::Place, {Place(5, "1,1"), Place(6, "1,1", true), Place(7, "2,2")});
  for (int listing : {1, 2}) {
    SCOPED_TRACE(listing);
    EXPECT_EQ(layer.GetPointItems().size(), 4u);  // without sight 5
    EXPECT_EQ(found->otherPlaceType, PlaceType::Place);
    EXPECT_EQ(layer.GetPointItemById(PlaceType::Place, 5), found);
  }
  EXPECT_EQ(layer.GetPointItemById(PlaceType::Place, 6), nullptr);    // in a group
  EXPECT_EQ(layer.GetPointItemById(PlaceType::Explore, 2), nullptr);  // in a group
  layer.RemoveAllPointItems(PointType::Place);
  EXPECT_EQ(layer.GetPointItemById(PlaceType::Place, 5), nullptr);
}

TEST_F(MapRecordsTest, EachLevelShowsItsKinds) {
  auto kinds = [](PointLayer& layer) {
    std::string shown;
    for (auto& item : layer.GetPointItems()) shown += fmt::format("{} ", static_cast<int>(item->placeType));
    return shown;
  };
  auto site = std::make_shared<LineSite>();
  site->tourism_site_id = 9;
  for (auto [level, all, resident] :
       {std::tuple(0, "0 6 4 8 ", "0 4 8 "), std::tuple(1, "0 1 3 6 4 8 ", "0 1 3 4 8 ")}) {
    SCOPED_TRACE(level);
    PointLayer layer(level);
    layer.AddPointItems(PointType::Site, {std::make_shared<DataSite>(site)});
    layer.AddPointItems(PointType::PublicPlace, {Service(1, PlaceType::Toilet), Service(2, PlaceType::Cate),
                                                 Service(3, PlaceType::Traffic)});
    layer.AddPointItems(PointType::Place, {Place(5, "5,5")});
    layer.AddPointItems(PointType::Explore, {Explore(1, "1,1")});
    layer.AddPointItems(PointType::ExploreTogether, {Explore(2, "2,2")});  // no kind of marker
    EXPECT_EQ(kinds(layer), all);
    EXPECT_EQ(layer.dicSites.at(9)->lineSite, site);
    layer.ResetOutBaseByAdd();
    EXPECT_EQ(kinds(layer), resident);
  }
}

}  // namespace
}  // namespace citywalk
