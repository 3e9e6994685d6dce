#pragma once
#include "app/points/area/lbs_service.hpp"

namespace citywalk {

// The sample area in which newcomers try the app at home. Until it ends, the visitor's own city, area and
// line are kept.
struct Tutorial {
  static void Begin();  // on the map, with the sample's line
  static void End();    // back to the home of tours
};

}  // namespace citywalk
