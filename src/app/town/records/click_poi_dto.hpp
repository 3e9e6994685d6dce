#pragma once
#include "app/town/records/explore_dto.hpp"
#include "app/town/records/place_dto.hpp"

namespace citywalk {

// Asks the map to show a point.
struct ClickPoiDto {
  PointType itemType = PointType::Explore;
  int itemId = 0;
  bool siteOpenPop = true;            // a station also opens its window
  float togetherMapLevel = 0;         // of a group: the level to go to
  std::string loc = "";               // and the place on it, "x,y"
  bool maxMapLevel = true;            // from the largest zoom on
  bool updatePublicPlaceInfo = true;  // a service point is fetched when the map doesn't show its kind
  SharedExplore explore = nullptr;    // that opens when the group has been reached
  SharedPlace place = nullptr;
};

// From any page; the map comes into view for it.
void ClickPoi(ClickPoiDto point);
inline void ClickPoi(PointType kind, int id) { ClickPoi(ClickPoiDto{.itemType = kind, .itemId = id}); }

}  // namespace citywalk
