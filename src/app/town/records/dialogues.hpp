#pragma once
#include <memory>
#include <string>

#include "app/town/records/conditions.hpp"

namespace citywalk {

// One line that somebody says.
struct ExploreRoleDialogDtoNew {
  std::string role_name, role_dialog_image, content;
  std::string audio;  // empty: silent
  int status = 0;     // 1: goes on by itself after `second` milliseconds
  int second = 0;
  int pos = 0;  // 1: the figure, on the left; else the player

  // Of the old format only
  bool isOld = false;  // goes on by itself when its voice ends
  std::string oldEffects;
};
BOOST_DESCRIBE_STRUCT(ExploreRoleDialogDtoNew, (),
                      (role_name, role_dialog_image, content, audio, status, second, pos))
using SharedDialogLine = std::shared_ptr<ExploreRoleDialogDtoNew>;

struct DialogDto {
  int id = 0;
  std::optional<std::vector<SharedDialogLine>> content;
  std::optional<std::vector<int>> options;  // offered after the last line
};
BOOST_DESCRIBE_STRUCT(DialogDto, (), (id, content, options))

enum class OptionType { None, CompleteDialog, ToDialog, ToGiveEvidence };

// What choosing an option does.
struct OptionTriggerEventDto {
  OptionType condition{};
  int dlg_id = 0;
  int exploration_id = 0;             // whose card is the right evidence
  int true_dialog_id = 0;             // after the right card
  int false_dialog_id = 0;            // after any other
  std::vector<int> show_explore_ids;  // whose cards are offered, too
};
BOOST_DESCRIBE_STRUCT(OptionTriggerEventDto, (),
                      (condition, dlg_id, exploration_id, true_dialog_id, false_dialog_id, show_explore_ids))

struct OptionDto {
  int id = 0;
  std::string name;
  std::optional<OptionConditionDto> show_condition, fade_condition;
  std::optional<OptionTriggerEventDto> trigger_event;
};
BOOST_DESCRIBE_STRUCT(OptionDto, (), (id, name, show_condition, fade_condition, trigger_event))

}  // namespace citywalk
