#include "app/town/records/point_dto.hpp"

#include "app/town/area/map_pos_service.hpp"
#include "framework/utils/utils.hpp"

namespace citywalk {

std::string PointBaseDto::PosInMapUI() const {
  return MapPosService::Instance().GetMapPosByGps(0, pos_in_unity_map);
}

void PointBaseDto::InitPos(float w, float h) {
  if (isInitPos) return;
  pos_in_unity_map = Utils::PixToOne(pos_in_unity_map, w, h);
  isInitPos = true;
}

}  // namespace citywalk
