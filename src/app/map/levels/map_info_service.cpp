#include "app/map/levels/map_info_service.hpp"

#include "app/lines/service/line_service.hpp"
#include "app/map/location/map_service.hpp"
#include "framework/kernel/area.hpp"
#include "framework/kernel/core.hpp"
#include "framework/utils/utils.hpp"
#include "net/ask_list.hpp"

namespace citywalk {
HOST_COMPONENT(MapInfoService);

Task<std::optional<MapLevels>> MapInfoService::GetMapInfos() {
  auto levels = co_await AskList<MapDto>("/map/map-list");
  if (!levels) co_return levels;
  choose(*levels);
  applySettings(*levels);
  co_return levels;
}

void MapInfoService::choose(MapLevels& levels) {
  auto current = area().Current();
  if (LineService::Instance->floor_id != 0 && current)
    std::erase_if(levels,
                  [&](auto& level) { return !Utils::IsInFloorOrderByFloorId(level->floor_id, *current); });
  else if (levels.size() > 2)
    levels.erase(levels.begin() + 1, levels.end() - 1);
}

void MapInfoService::applySettings(const MapLevels& levels) {
  Core::_MoniAng = 0;
  MapService::ArriveMinDis = MapService::kArriveMetres;
  for (auto& level : levels) {
    if (level->angle != 0) Core::_MoniAng = level->angle;
    if (level->trigger_radius != 0) MapService::ArriveMinDis = static_cast<float>(level->trigger_radius);
    if (!level->data_param.empty())
      if (auto param = FromJson<MapParam>(level->data_param)) level->dp = std::make_shared<MapParam>(*param);
    Core::ReMapParam = level->dp ? level->dp : std::make_shared<MapParam>();
  }
}

}  // namespace citywalk
