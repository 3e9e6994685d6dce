#include "app/town/records/place_dto.hpp"

#include "app/town/area/map_pos_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "app/town/records/conditions.hpp"
#include "framework/kernel/area.hpp"
#include "framework/utils/utils.hpp"

namespace citywalk {

bool PlaceDto::IsShow() const {
  if (floor_id == 0) return true;
  auto current = area().Current();
  int order = current ? Utils::GetFloorOrderByFloorId(*current, floor_id) : 0;
  return order == LineService::Instance->floor_id;
}

bool PublicPlaceDto::IsShow() const { return OnShownFloor(floor_id); }

std::string TogetherDto::PosInMapUI() const {
  return MapPosService::Instance().GetMapPosByGps(0, pos_in_unity_map);
}

std::string TogetherDto::nextPosInMapUI() const {
  return MapPosService::Instance().GetMapPosByGps(0, next_pos_in_unity_map);
}

}  // namespace citywalk
