#pragma once
#include "app/town/records/conditions.hpp"
#include "app/town/records/point_dto.hpp"
#include "app/town/records/trigger_dto.hpp"

namespace citywalk {

enum class ExploreType { Personal = 1, History = 2, LuckBox = 5 };

// A point of a line where something is to be found; it awards a card.
struct ExploreDto : PointBaseDto {
  int id = 0;
  std::string name, discern_name, card_story, icon_name;
  std::string bri_date;  // the figure's year, four digits
  std::string together;  // ids of the groups that it is drawn in, with commas; "0" or empty: in none
  ExploreType type{};
  std::string place_theme_image;
  std::optional<std::vector<AwardResult>> award;
  std::string is_free, tag, historical_figure, historical_intro;
  PoiWinType poi_win_type{};
  PointInfoWinType point_info_win_type{};
  SharedFigure figure;
  std::string audio;
  bool is_complete = false;
  std::string data_param;  // where it stands in the camera's picture, JSON
  TriggerPages trigger_info;
  std::optional<TriggerBehavior> trigger_behavior;
  int dlgs_id = 0, re_dlgs_id = 0;  // its dialogue, and the one after it; 0: none
  int is_show = 0;                  // 1: also shown to several players when it is in no group
  ShowConditions show_condition;
  int trigger_times = 0;  // how many players may find it
  std::string bubble;
  int is_virtual_gps = 0;  // 1: never reached on foot
  int trigger_radius = 0;  // metres; 0: as usual
  int recog_type = 0;      // 1: look around, 2: recognise a picture, 3: take one
  std::string discern_img, discern_code;
  std::vector<int> dialog_options;
  std::string recog_text, scan_audio;

  bool IsShow() { return !show_condition || (AllMet(show_condition) && OnShownFloor(floor_id)); }
};
BOOST_DESCRIBE_STRUCT(ExploreDto, (PointBaseDto),
                      (id, name, discern_name, card_story, icon_name, bri_date, together, type,
                       place_theme_image, award, is_free, tag, historical_figure, historical_intro,
                       poi_win_type, point_info_win_type, figure, audio, is_complete, data_param,
                       trigger_info, trigger_behavior, dlgs_id, re_dlgs_id, is_show, show_condition,
                       trigger_times, bubble, is_virtual_gps, trigger_radius, recog_type, discern_img,
                       discern_code, dialog_options, recog_text, scan_audio))
using SharedExplore = std::shared_ptr<ExploreDto>;
using ExploreList = std::vector<SharedExplore>;

// The figure that speaks at an exploration point.
struct ExploreRoleDto {
  int id = 0, explore_id = 0;
  std::string name, image_name, model_name, dialog_bg, intro_anination, tag, ModelPictures, ModelAniIcons,
      intro, access, Tip, bri_date;
  TriggerPages trigger_info;
  std::optional<TriggerBehavior> trigger_behavior;
};
BOOST_DESCRIBE_STRUCT(ExploreRoleDto, (),
                      (id, explore_id, name, image_name, model_name, dialog_bg, intro_anination, tag,
                       ModelPictures, ModelAniIcons, intro, access, Tip, bri_date, trigger_info,
                       trigger_behavior))

}  // namespace citywalk
