#pragma once
#include "app/town/lines/line_info.hpp"

namespace citywalk {

// The order in which a visitor's own choice of stations is walked.
class RoutePlanning {
 public:
  // From each station in turn always on to the nearest one, and of these ways a short one. The stations get
  // their numbers. Fewer than three, or one without a place, stay as they are.
  static SiteList LineRankBySite(SiteList lineSites);

  // The same for points, as positions in the list; none for fewer than three.
  static std::vector<int> LineRank(const std::vector<glm::dvec2>& points);
};

}  // namespace citywalk
