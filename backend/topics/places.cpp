#include "backend/topics/places.hpp"

namespace citywalk::backend {

const json::object& PlaceOf(Call& call, const json::object& goods) {
  auto& sights = call.Data("place/get-place-list").as_array();
  auto& id = goods.at("place");
  bool sight = std::ranges::any_of(sights, [&](auto& each) { return each.at("id") == id; });
  return Find(call.Data(sight ? "place/get-place-list" : "place/get-public-places"), "id", Text(id));
}

}  // namespace citywalk::backend
