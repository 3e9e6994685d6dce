#pragma once
#include <memory>
#include <string>

#include "app/town/records/conditions.hpp"

namespace citywalk {

enum class ClueType { None, Unknown, Doubt, Truth };  // the later, the better

// The button of a clue's card.
struct ClueBtnFuncDto {
  int type = 0;  // 1: the cards, 2: the way to a point
  OptionPointType poi_type{};
  int poi_id = 0;
};
BOOST_DESCRIBE_STRUCT(ClueBtnFuncDto, (), (type, poi_type, poi_id))

struct ClueDto {
  ClueType type{};
  std::string bg_color, title, image;
  ClueBtnFuncDto btn_func;
  ShowConditions show_condition;
  bool isComplete = false, isNewClue = false;

  bool IsComplete(bool isInit);  // found out, which stays so. At the beginning nothing is new
};
BOOST_DESCRIBE_STRUCT(ClueDto, (), (type, bg_color, title, image, btn_func, show_condition))

// What is known of one subject of a story.
struct ClueGroupDto {
  int id = 0;
  std::string name;
  int tourism_line_id = 0, sort = 0;
  std::vector<std::shared_ptr<ClueDto>> clues;

  std::shared_ptr<ClueDto> Shown(bool isInit = false) const;  // the best that is known; null: nothing yet
  bool IsNew() const;
  void SetClueIsNotNew() const;
};
BOOST_DESCRIBE_STRUCT(ClueGroupDto, (), (id, name, tourism_line_id, sort, clues))

}  // namespace citywalk
