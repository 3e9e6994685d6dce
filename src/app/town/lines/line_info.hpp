#pragma once
#include <set>

#include "app/town/lines/expert_dto.hpp"
#include "app/town/lines/travel_info.hpp"
#include "app/town/records/dialogues.hpp"
#include "app/town/records/explore_dto.hpp"
#include "app/town/records/place_dto.hpp"

namespace citywalk {

// One station of a line.
struct LineSite : PointBaseDto {
  int tourism_site_id = 0;  // by which all look for it
  std::string name, plot_intro, image, playtime, intro;
  int order = 0;
  int orderTitle = 0;  // its number in the line, from 1
  int Index = 0;       // in the list of stations
  PlaceList places;
  PublicPlaceList public_places;
  ExpertList talents_point;
  ExploreList explorations;
  bool is_complete = false;
  bool is_more = false;  // may be reached again
  bool is_service = false;
  PoiWinType poi_win_type{};
  PointInfoWinType point_info_win_type{};
  std::string next_audio;
  TriggerPages trigger_info;
  std::optional<TriggerBehavior> trigger_behavior;
  std::string gps_info;  // the ways that lead to it: a JSON object of pieces {gps, density}
  // Hidden until the station is done: its talent points, exploration points and ways
  bool talent_controlled = false, ar_controlled = false, line_controlled = false;
  ShowConditions show_condition;
  std::string bubble;
  int is_virtual_gps = 0;  // 1: never reached on foot
  int trigger_radius = 0;  // metres; 0: as usual

  std::set<int> publicPlaceIds() const;
  void Reach();  // with its sights
  bool IsShow() { return AllMet(show_condition) && OnShownFloor(floor_id); }
  bool ShowsExplorations() const { return !ar_controlled || is_complete; }
  bool ShowsTalents() const { return !talent_controlled || is_complete; }
  // Those that can be met by now
  ExploreList ShownExplorations() const;
  ExpertList ShownTalents() const;
};
BOOST_DESCRIBE_STRUCT(LineSite, (PointBaseDto),
                      (tourism_site_id, name, plot_intro, image, playtime, intro, order, places,
                       public_places, talents_point, explorations, is_complete, is_more, is_service,
                       poi_win_type, point_info_win_type, next_audio, trigger_info, trigger_behavior,
                       gps_info, talent_controlled, ar_controlled, line_controlled, show_condition, bubble,
                       is_virtual_gps, trigger_radius))
using SharedSite = std::shared_ptr<LineSite>;
using SiteList = std::vector<SharedSite>;

// A line of the visitor with all that is on it.
struct LineInfo {
  int id = 0;
  std::string name;
  std::string gps_info;  // its way: "x,y|x,y" or a JSON object of several
  TalentInfo talent;
  std::vector<int> point_list, site_list, explore_list;                    // what this visitor has done
  std::optional<SiteList> sites = std::optional<SiteList>(std::in_place);  // in the line's order
  ExpertList talents_point_list;
  std::vector<std::shared_ptr<DialogDto>> dlgs;
  std::vector<std::shared_ptr<OptionDto>> dlgs_options;
  std::optional<std::vector<int>> complete_dlg;
  int is_clue = 0;  // 1: there are clues to collect
  std::string clue_info;
};
BOOST_DESCRIBE_STRUCT(LineInfo, (),
                      (id, name, gps_info, talent, point_list, site_list, explore_list, sites,
                       talents_point_list, dlgs, dlgs_options, complete_dlg, is_clue, clue_info))
using SharedLine = std::shared_ptr<LineInfo>;

enum class LineType { Default, Member, Package };

// One of the visitor's lines in their list.
struct MyLineInfo {
  int id = 0;
  std::string name, intro, title, image;
  LineType type{};
  std::string playtime;
  int site_num = 0, user_site_num = 0;  // stations, and those that are done
  int user_travel_package_id = 0;       // lines of one package stand together
  std::optional<int> travel_package_id, user_package_item_id;
  int user_line_id = 0;     // by which it is chosen
  bool is_default = false;  // of its package
  bool OneWhalf = false;    // the chosen line is the only one of its package
  bool is_support_custom = false;
  int talent_id = 0;
  TalentInfo talent;

  bool isChoose() const;
};
BOOST_DESCRIBE_STRUCT(MyLineInfo, (),
                      (id, name, intro, title, image, type, playtime, site_num, user_site_num,
                       user_travel_package_id, travel_package_id, user_package_item_id, user_line_id,
                       is_default, is_support_custom, talent_id, talent))
using SharedMyLine = std::shared_ptr<MyLineInfo>;

// A line as its own page tells of it

struct LineSitePlace {
  int id = 0;
  std::string name;
  int explore_id = 0;
};
BOOST_DESCRIBE_STRUCT(LineSitePlace, (), (id, name, explore_id))

struct LineSitePublicPlace {
  int id = 0;
  std::string name;
};
BOOST_DESCRIBE_STRUCT(LineSitePublicPlace, (), (id, name))
using LineSiteExplorations = LineSitePublicPlace;

struct LineSiteTalentPoint {
  int id = 0;
  std::string name;
  bool is_talent_complete = false;
};
BOOST_DESCRIBE_STRUCT(LineSiteTalentPoint, (), (id, name, is_talent_complete))

struct LineSiteInfoDto {
  int id = 0;
  std::string name, intro, image, playtime;
  int order = 0;  // from 1
  std::vector<LineSitePlace> places;
  std::vector<LineSitePublicPlace> public_places;
  std::vector<LineSiteTalentPoint> talents_point;
  std::vector<LineSiteExplorations> explorations;
  int index = 0;
  bool isLastOne = false, isOpen = false;

  // What is there to see, a line for each kind. Points that the visitor hasn't found keep their secret.
  std::string placeAndPublicNameCollection() const;
};
BOOST_DESCRIBE_STRUCT(LineSiteInfoDto, (),
                      (id, name, intro, image, playtime, order, places, public_places, talents_point,
                       explorations))

struct LineInfoDto {
  int id = 0;
  std::string name, intro, image, playtime;
  int talent_id = 0;
  std::vector<std::shared_ptr<LineSiteInfoDto>> sites;
};
BOOST_DESCRIBE_STRUCT(LineInfoDto, (), (id, name, intro, image, playtime, talent_id, sites))

// What a visitor chooses from for a line of their own.
struct MapCustomLineSite {
  int tourism_site_id = 0;
  std::string name;
  bool is_need = false, is_show = false;
  bool IsChoose = false;
};
BOOST_DESCRIBE_STRUCT(MapCustomLineSite, (), (tourism_site_id, name, is_need, is_show, IsChoose))

struct MapCustomLine {
  int id = 0;
  std::string name;
  std::vector<std::shared_ptr<MapCustomLineSite>> sites;

  std::vector<std::shared_ptr<MapCustomLineSite>> SortSites() const;  // what must be seen first
};
BOOST_DESCRIBE_STRUCT(MapCustomLine, (), (id, name, sites))

// Where a line can be started.
struct WharfDto {
  int user_line_id = 0, tourism_line_id = 0;
  std::string name;
  int listorder = 0, status = 0;
};
BOOST_DESCRIBE_STRUCT(WharfDto, (), (user_line_id, tourism_line_id, name, listorder, status))

struct StartPointInfo {
  int id = 0;
  std::string name, pos_in_unity_map, reference_loc1, reference_loc2;
};
BOOST_DESCRIBE_STRUCT(StartPointInfo, (), (id, name, pos_in_unity_map, reference_loc1, reference_loc2))

// Answers to questions about a line

struct LineState {
  bool is_play = false, is_many = false;
};
BOOST_DESCRIBE_STRUCT(LineState, (), (is_play, is_many))

struct LineSuportCustom {
  bool is_support_custom = false;
};
BOOST_DESCRIBE_STRUCT(LineSuportCustom, (), (is_support_custom))

struct LineResetLeftTime {
  int left_time = 0;
};
BOOST_DESCRIBE_STRUCT(LineResetLeftTime, (), (left_time))

struct PointCount {
  int user_id = 0;
  std::string type, key;
};
BOOST_DESCRIBE_STRUCT(PointCount, (), (user_id, type, key))

struct TravelPackageRecomDto {
  int id = 0, goods_id = 0;
  std::string name;
  int is_recom = 0;
  std::string image;
  std::vector<std::string> tag;
};
BOOST_DESCRIBE_STRUCT(TravelPackageRecomDto, (), (id, goods_id, name, is_recom, image, tag))

}  // namespace citywalk
