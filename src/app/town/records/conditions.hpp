#pragma once
#include <boost/describe.hpp>
#include <optional>
#include <vector>

namespace citywalk {

enum class OptionCondType { None, DefaultShow, PointLightUp, FigureGet, DialogComplete, Role };
enum class OptionPointType { None, Site, Interactive, AR };

// When a choice in a dialogue is offered, or withdrawn. It may become false again.
struct OptionConditionDto {
  OptionCondType condition{};
  OptionPointType poi_type{};
  int poi_id = 0;
  int exploration_id = 0;  // whose card counts
  int dlg_id = 0;

  bool CheckCompleteCondition(bool defaultResult) const;  // the default of kinds that depend on nothing
};
BOOST_DESCRIBE_STRUCT(OptionConditionDto, (), (condition, poi_type, poi_id, exploration_id, dlg_id))

// When a clue or a point is shown. Once met it stays so.
struct ClueShowCondition {
  OptionCondType type{};
  OptionPointType poi_type{};
  int poi_id = 0;
  int exploration_id = 0;  // whose card counts
  int dlgs_id = 0;
  std::vector<int> play_role_ids;
  bool isComplete = false;

  bool IsComplete();
};
BOOST_DESCRIBE_STRUCT(ClueShowCondition, (), (type, poi_type, poi_id, exploration_id, dlgs_id, play_role_ids))

using ShowConditions = std::optional<std::vector<ClueShowCondition>>;
bool AllMet(ShowConditions& conditions);  // also when there are none

bool OnShownFloor(int floor_id);  // true in areas without floors

}  // namespace citywalk
