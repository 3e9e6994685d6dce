#pragma once
#include "app/town/records/judge_dto.hpp"
#include "app/town/records/trigger_dto.hpp"

namespace citywalk {

enum class PopupType { ExplorePoint, SitePoint, ExpertPoint, RoleExplore, IdentifyPoint };

// A point that the visitor has reached: whoever opens ArriveRemindGui says which, and the page finds what it
// holds.
struct Arrival {
  PopupType Kind{};
  int Id = 0;
  bool GoesOn = false;        // with the first page that they haven't heard out, if there is one
  bool IsTold = false;        // it comes again, and its pages were heard out
  bool IsExperience = false;  // a figure is looked for at home

  std::string Name;  // of a station
  std::optional<TriggerBehavior> Behavior;
  TriggerPages Pages;
  bool IsCompleted = false;         // the server says so
  bool IsDone = false;              // its task was solved
  std::shared_ptr<JudgeDto> Judge;  // where a verdict is to be found

  bool Solved() const { return IsCompleted && IsDone; }
  const TriggerInfo* FirstPage() const { return Pages && !Pages->empty() ? &Pages->front() : nullptr; }
};

}  // namespace citywalk
