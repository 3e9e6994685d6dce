#pragma once
#include <functional>
#include <memory>

#include "records/scenics.hpp"

namespace citywalk {

// What the core asks about the scenic area that the visitor has chosen. The app fills it at start.
struct Area {
  std::function<std::shared_ptr<CityScenicsDto>()> Current = [] { return nullptr; };
  std::function<int()> FloorId = [] { return 0; };
  std::function<bool()> HasExplorePoints = [] { return false; };
};

inline Area& area() {
  static Area app;
  return app;
}

}  // namespace citywalk
