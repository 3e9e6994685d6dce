#pragma once
#include "app/town/records/conditions.hpp"
#include "app/town/records/point_dto.hpp"
#include "app/town/records/trigger_dto.hpp"
#include "records/awards.hpp"

namespace citywalk {

// A point of a line where somebody has something to tell.
struct ExpertDto : PointBaseDto {
  int id = 0;
  std::string name;
  std::string name_uninfo;
  std::string intro, expertName, image;
  int head_img_type = 0;  // 1: once it is done, name and picture are those of the line's guide
  std::string nick_name, head_img;
  bool is_more = false;  // may be reached again
  std::string note;
  int is_talent_complete = 0;  // 1: done
  std::optional<ServerDate> created_at, updated_at;
  int trigger_type = 0, is_complete = 0;
  std::optional<TriggerBehavior> trigger_behavior;
  int dlgs_id = 0, re_dlgs_id = 0;  // its dialogue, and the one after it; 0: none
  ShowConditions show_condition;
  std::string bubble;
  int is_virtual_gps = 0;  // 1: never reached on foot
  int trigger_radius = 0;  // metres; 0: as usual

  bool IsShow() { return !show_condition || (AllMet(show_condition) && OnShownFloor(floor_id)); }
};
BOOST_DESCRIBE_STRUCT(ExpertDto, (PointBaseDto),
                      (id, name, name_uninfo, intro, expertName, image, head_img_type, nick_name, head_img,
                       is_more, note, is_talent_complete, created_at, updated_at, trigger_type, is_complete,
                       trigger_behavior, dlgs_id, re_dlgs_id, show_condition, bubble, is_virtual_gps,
                       trigger_radius))
using SharedExpert = std::shared_ptr<ExpertDto>;
using ExpertList = std::vector<SharedExpert>;

// All of one such point.
struct ExpertInfoDto {
  int id = 0;
  std::string name, image, intro, pos_in_unity_map, note;
  TriggerPages trigger_info;  // the first page has the point's audio
  bool is_talent_complete = false;
  std::optional<TriggerBehavior> trigger_behavior;
};
BOOST_DESCRIBE_STRUCT(ExpertInfoDto, (),
                      (id, name, image, intro, pos_in_unity_map, note, trigger_info, is_talent_complete,
                       trigger_behavior))

}  // namespace citywalk
