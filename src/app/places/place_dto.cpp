#include "app/places/place_dto.hpp"

#include "app/lines/service/line_service.hpp"
#include "app/map/levels/map_pos_service.hpp"
#include "app/story/dialogue/conditions.hpp"
#include "framework/kernel/area.hpp"
#include "framework/utils/utils.hpp"

namespace citywalk {

std::vector<std::string> LabelsOf(const std::string& labels) {
  std::vector<std::string> parts;
  if (labels.empty()) return parts;
  size_t from = 0;
  for (size_t comma; (comma = labels.find(',', from)) != labels.npos; from = comma + 1)
    parts.push_back(labels.substr(from, comma - from));
  parts.push_back(labels.substr(from));
  return parts;
}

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
