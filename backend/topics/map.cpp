#include "backend/requests.hpp"

namespace citywalk::backend {
namespace {

// An area under a roof has the levels of all its floors, each kept in the floor's own folder.
json::value Levels(Call& call) {
  std::string area = call["scenic_id"];
  auto& floors = Find(call.Data("index/scenics"), "id", area).at("floor_infos").as_array();
  if (floors.empty()) return call.Data(fmt::format("areas/{}/levels", area));
  json::array levels;
  for (auto& floor : floors) {
    auto order = floor.at("floor_order").as_int64();
    for (auto& level :
         call.Data(fmt::format("areas/{}/{}{}/levels", area, order < 0 ? 'b' : 'f', std::abs(order)))
             .as_array())
      levels.push_back(level);
  }
  return levels;
}

json::array Sights(Call& call) {
  json::array sights;
  for (auto& place : call.Page(call.Matching(call.Data("place/get-place-list")))) {
    auto of = [&](const char* key) {
      return place.as_object().contains(key) ? place.at(key) : json::value("");
    };
    sights.push_back({{"id", of("id")},
                      {"name", of("name")},
                      {"ticket_cover", of("details_image_name")},
                      {"labels", of("labels")}});
  }
  return sights;
}

json::value Level(Call& call) {
  json::value levels = Levels(call);
  return Find(levels, "id", call["map_id "]);  // with the blank
}

const Requests map{{"/map/map-list", Levels},
                   {"/map/map-info", Level},
                   {"/scenic-area/get-places-by-count", Sights},
                   {"/scenic-area/get-situations", OneOf("scenic-area/situations", "scenic_id")}};

}  // namespace
}  // namespace citywalk::backend
