#include "app/map/levels/map_info_service.hpp"

#include "app/map/location/map_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "framework/kernel/area.hpp"
#include "framework/kernel/core.hpp"
#include "framework/utils/utils.hpp"

namespace citywalk {
HOST_COMPONENT(MapInfoService);

Task<std::optional<MapLevels>> MapInfoService::GetMapInfos() {
  auto levels = co_await AskList<MapDto>(kLevels, {.Kept = true});
  if (!levels) co_return levels;
  choose(*levels);
  applySettings(*levels);
  co_return levels;
}

// The server knows the parameter with a blank behind its name.
Task<SharedMapLevel> MapInfoService::GetMapInfo(int id) {
  return RestService::Instance->Value<SharedMapLevel>(
      "/map/map-info", {.Parameters = {{"map_id ", std::to_string(id)}}, .New = false});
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

// Ways on foot

namespace {

struct DirectionQuestion {
  double origin_lat = 0, origin_lng = 0, destination_lat = 0, destination_lng = 0;
};
BOOST_DESCRIBE_STRUCT(DirectionQuestion, (), (origin_lat, origin_lng, destination_lat, destination_lng))

struct DirectionsQuestion {
  std::string line_list;  // the legs as a JSON text of their own
};
BOOST_DESCRIBE_STRUCT(DirectionsQuestion, (), (line_list))

// Who asked tells the visitor, if they want to know.
template <class T>
Task<std::optional<T>> AskWay(std::string path, std::string body) {
  RestOptions quietly{.Message = false, .Changes = false};
  auto answer = co_await RestService::Instance->HttpPost<T>(path, body, quietly);
  co_return answer && answer->status ? std::move(answer->data) : std::nullopt;
}

}  // namespace

Task<std::optional<MapTxDirectionDto>> MapInfoService::MapTxDirection(double originLat, double originLng,
                                                                      double destinationLat,
                                                                      double destinationLng) {
  return AskWay<MapTxDirectionDto>(
      "/tencent_map/map_direction",
      ToJson(DirectionQuestion{originLat, originLng, destinationLat, destinationLng}));
}

Task<SharedList<MapTxDirectionDto>> MapInfoService::MapTxDirections(
    std::vector<std::array<double, 2>> origins) {
  auto text = [](auto& place) { return fmt::format("{:.15g},{:.15g}", place[1], place[0]); };
  std::vector<DirectionItem> legs;
  for (size_t i = 1; i < origins.size(); ++i) legs.push_back({text(origins[i - 1]), text(origins[i])});
  return AskWay<std::vector<std::shared_ptr<MapTxDirectionDto>>>("/tencent_map/map_batch_direction",
                                                                 ToJson(DirectionsQuestion{ToJson(legs)}));
}

}  // namespace citywalk
