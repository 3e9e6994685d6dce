#pragma once
#include "app/town/records/explore_dto.hpp"

namespace citywalk {

// What the camera's page is opened with.
struct UpdateExploreEvent {
  SharedExplore Explore;
  bool Experience = false;  // a trial run, which nobody reports
};

struct ExploreEvenSelect {
  static void SelectExplore(SharedExplore point, bool isExperience = false);
};

}  // namespace citywalk
