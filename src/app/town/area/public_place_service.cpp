#include "app/town/area/public_place_service.hpp"

#include "app/town/area/place_service.hpp"
#include "records/lookup.hpp"

namespace citywalk {
HOST_COMPONENT(PublicPlaceService);

Task<SharedList<PublicPlaceDto>> PublicPlaceService::GetPublicPlaces() { return points_.Get(kPoints); }

Task<SharedPublicPlace> PublicPlaceService::GetPublicPlacesById(int id) {
  co_return WithId(co_await GetPublicPlaces(), id);
}

Task<PublicPlaceType> PublicPlaceService::GetPublicPlaceTypeByPlaceId(int placeId) {
  auto point = co_await GetPublicPlacesById(placeId);
  co_return point ? point->type : PublicPlaceType::None;
}

Task<PublicPlaceList> PublicPlaceService::GetPublicPlacesByType(PublicPlaceType type) {
  auto points = co_await GetPublicPlaces();
  PublicPlaceList found;
  if (points)
    for (auto& point : *points)
      if (point->type == type) found.push_back(point);
  co_return found;
}

Task<bool> PublicPlaceService::NoPublicPlace(PlaceType type) {
  auto group = PlaceService::PublicPlaceRelationship.find(type);
  if (group == PlaceService::PublicPlaceRelationship.end() || group->second.size() != 1) co_return false;
  co_return (co_await GetPublicPlacesByType(group->second.front().index)).empty();
}

}  // namespace citywalk
