#pragma once
#include <boost/describe.hpp>
#include <string>
#include <vector>

namespace citywalk {

// What a task, a level, a card or a point of a line gives.
struct TaskAward {
  int id = 0, num = 0, type = 0;
  std::string name, image;
};
BOOST_DESCRIBE_STRUCT(TaskAward, (), (id, num, type, name, image))
using LevelAwardDto = TaskAward;
using AwardResult = TaskAward;

// A task that earns coins.
struct GradeTaskDto {
  int id = 0;
  std::string name, icon;
  int value = 0;  // to be reached
  std::vector<TaskAward> awards;
  int progress = 0;
  bool is_complete = false;
  bool is_get = false;  // the award has been claimed
};
BOOST_DESCRIBE_STRUCT(GradeTaskDto, (), (id, name, icon, value, awards, progress, is_complete, is_get))

struct LevelNameDto {
  int id = 0;
  std::string level_name, level_icon, mine_level_icon;
};
BOOST_DESCRIBE_STRUCT(LevelNameDto, (), (id, level_name, level_icon, mine_level_icon))

struct LevelConditionDto {
  std::string content;  // "{0}" stands for the target
  int target_value = 0, current_value = 0;
};
BOOST_DESCRIBE_STRUCT(LevelConditionDto, (), (content, target_value, current_value))

// A level as this user stands to it.
struct PlayLevelDto {
  bool is_get = false;
  std::string get_time;
  int level_id = 0;
  std::string level_name, level_icon, mine_level_icon;
  int order = 0;  // 1 for the first
  std::vector<LevelConditionDto> conditions;
  std::vector<LevelAwardDto> awards;
};
BOOST_DESCRIBE_STRUCT(PlayLevelDto, (),
                      (is_get, get_time, level_id, level_name, level_icon, mine_level_icon, order, conditions,
                       awards))

}  // namespace citywalk
