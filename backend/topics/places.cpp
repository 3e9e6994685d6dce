#include "backend/topics/places.hpp"

namespace citywalk::backend {

const json::object& PlaceOf(Call& call, const json::object& goods) {
  std::string id = Text(goods.at("place"));
  auto* sight = FindIfThere(call.Data("place/get-place-list"), "id", id);
  return sight ? *sight : Find(call.Data("place/get-public-places"), "id", id);
}

}  // namespace citywalk::backend
