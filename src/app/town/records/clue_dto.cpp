#include "app/town/records/clue_dto.hpp"

namespace citywalk {

bool ClueDto::IsComplete(bool isInit) {
  if (isComplete) return true;
  if (!show_condition || show_condition->empty() || !AllMet(show_condition)) return false;
  isNewClue = !isInit;
  return isComplete = true;
}

std::shared_ptr<ClueDto> ClueGroupDto::Shown(bool isInit) const {
  for (ClueType level : {ClueType::Truth, ClueType::Doubt, ClueType::Unknown})
    for (auto& clue : clues)
      if (clue && clue->type == level && clue->IsComplete(isInit)) return clue;
  return nullptr;
}

bool ClueGroupDto::IsNew() const {
  auto shown = Shown();
  return shown && shown->isNewClue;
}

void ClueGroupDto::SetClueIsNotNew() const {
  for (auto& clue : clues)
    if (clue) clue->isNewClue = false;
}

}  // namespace citywalk
