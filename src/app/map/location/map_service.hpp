#pragma once
#include <glm/glm.hpp>
#include <optional>

#include "framework/kernel/service_manager.hpp"

namespace citywalk {

// Where the visitor is on the map, and what was reached last.
class MapService : public ServiceBase {
 public:
  inline static Ref<MapService> Instance;

  bool IsLocationService = false;       // a position is known
  std::optional<glm::vec2> UserMapPos;  // in pixels of the map's first level; none outside the map
  bool IsUserPosInArea() const { return UserMapPos.has_value(); }

  // -1 lets the same one be reached again
  int cacheArriveSiteId = 0, cacheArriveExpertId = 0;
};

}  // namespace citywalk
