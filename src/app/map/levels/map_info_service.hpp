#pragma once
#include "app/map/route/direction_dto.hpp"
#include "app/town/records/map_dto.hpp"
#include "framework/kernel/service_manager.hpp"
#include "net/ask_list.hpp"

namespace citywalk {

// The levels of the current area's map.
class MapInfoService : public ServiceBase {
 public:
  inline static Ref<MapInfoService> Instance;

  static constexpr const char* kLevels = "/map/map-list";

  // Two at most outdoors, those of the shown floor under a roof; none when the server gave no list. Sets the
  // map's rotation and parameters and how near a point counts as reached.
  Task<std::optional<MapLevels>> GetMapInfos();
  Task<SharedMapLevel> GetMapInfo(int id);  // a single level

  // Ways on foot; places as latitude and longitude in the coordinates of the national maps.
  Task<std::optional<MapTxDirectionDto>> MapTxDirection(double originLat, double originLng,
                                                        double destinationLat, double destinationLng);
  Task<SharedList<MapTxDirectionDto>> MapTxDirections(std::vector<std::array<double, 2>> origins);

 private:
  static void choose(MapLevels& levels);
  static void applySettings(const MapLevels& levels);
};

}  // namespace citywalk
