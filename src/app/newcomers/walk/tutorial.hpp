#pragma once
#include "app/town/area/lbs_service.hpp"
#include "records/guide_type.hpp"

namespace citywalk {

// The sample area in which newcomers try the app at home. Until it ends, the visitor's own city, area and
// line are kept.
struct Tutorial {
  static void Begin(GuideType guide);  // on the map, with the sample's line: `Map` or `SimulationTravel`
  static void End();                   // back to the home of tours, where the way to more help is shown
  static bool HasEarned();             // both were seen, and the award hasn't been taken
};

}  // namespace citywalk
