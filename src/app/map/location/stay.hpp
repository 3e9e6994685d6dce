#pragma once
#include <vector>

#include "app/map/location/reached_places.hpp"
#include "app/town/records/point_dto.hpp"

namespace citywalk {

// How the visitor stands to the points of one kind: ids, -1 for none
struct Stay {
  int Point = -1;           // where they are
  ReachedPlaces<int> Here;  // that, and others near it: reached, and not left since
  int Last = -1;  // the station or the person that was told last, and isn't told again to who comes back
                  // there before they have closed a page
};

// What a position, or a button, has changed for one kind
struct StayChange {
  PointType Kind{};
  int Left = -1, Reached = -1;
  bool Asked = false;  // by a button

  // Sights and service points are only passed.
  bool Arrives() const { return Reached != -1 && Kind != PointType::Place && Kind != PointType::PublicPlace; }
};
using StayChanges = std::vector<StayChange>;

}  // namespace citywalk
