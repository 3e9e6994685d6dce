#pragma once
#include <glm/glm.hpp>
#include <optional>
#include <string_view>
#include <unordered_map>

#include "app/town/records/map_dto.hpp"

namespace citywalk {

// "120.42,30.88": two numbers; none when the text is something else.
std::optional<glm::dvec2> TwoNumbers(std::string_view text);

// A place on the earth and the same in pixels of a picture.
struct RefLoc {
  glm::dvec2 LonLat{0};
  glm::vec2 Pixel{0};
};

// Turns longitude and latitude into pixels of the map's levels, and back. Pixels count from the middle, y up.
// A level that isn't tied to the earth has no places: everything is at 0, 0.
class MapPosService {
 public:
  static MapPosService& Instance();

  // The level number is the place in the order of adding.
  void ResetLocationInfos();
  void AddLocationInfos(const MapDto& level, bool authoring = false);

  bool Known(int level) const { return pair(level) != nullptr; }
  glm::vec2 GetMapPos(int level, double longitude, double latitude) const;
  glm::vec2 GetLatitudeAndLongitude(int level, glm::vec2 mapPos) const;  // longitude first, whatever its name
  // "longitude,latitude" to "x,y"; empty without a place.
  std::string GetMapPosByGps(int level, const std::string& gpsInfo);

 private:
  struct RefLocInfos {
    RefLoc From, To;
  };
  const RefLocInfos* pair(int level) const;
  static glm::dvec2 find(const RefLocInfos& known, glm::dvec2 place);

  std::vector<std::optional<RefLocInfos>> levels_;
  std::unordered_map<std::string, std::string> texts_;
};

}  // namespace citywalk
