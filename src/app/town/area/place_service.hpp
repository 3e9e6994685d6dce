#pragma once
#include <map>

#include "app/town/records/place_dto.hpp"
#include "framework/kernel/service_manager.hpp"
#include "net/kept_list.hpp"

namespace citywalk {

// The sights of the current area.
class PlaceService : public ServiceBase {
 public:
  inline static Ref<PlaceService> Instance;

  static constexpr const char *kPlaces = "/place/get-place-list", *kTogethers = "/place/get-place-togethers";

  // The lists are kept; a failed request leaves the one before. `isNew` asks again.
  Task<SharedList<PlaceDto>> GetAllPlaces(bool isNew);
  Task<SharedList<PlaceTogetherDto>> GetPlaceTogethers(bool isNew);
  Task<SharedPlace> GetPlacesByPlaceId(int id, bool isNew);
  Task<SharedPlace> GetPlaceByExploreId(int exploreId);
  Task<SharedPlace> GetPlaceProject(int placeId);
  Task<bool> IsComplete(int placeId);

  // Which exploration point is at which sight
  using Link = std::shared_ptr<PlaceExploreDto>;
  Task<SharedList<PlaceExploreDto>> GetPlaceExploreInfos();
  Task<Link> GetPlaceExploreByPlaceId(int placeId);
  Task<Link> GetPlaceExploreByExploreId(int exploreId);

  // Kinds of service points: how the map groups, names and draws them
  struct RuleData {
    PublicPlaceType index;
    const char* data;  // its title
  };
  static const std::map<PlaceType, std::vector<RuleData>> PublicPlaceRelationship;
  static const std::map<PublicPlaceType, PlaceType> PublicPlaceTypeToPlaceType;
  static const std::map<PlaceType, const char*> PlaceTypeNameMap;           // those with a list of their own
  static const std::map<PublicPlaceType, const char*> PublicPlaceStateMap;  // template of the marker
  // Whether the markers stay when another kind is shown.
  static bool Stays(PublicPlaceType type);
  // Whether the map shows the kind only when somebody asks for it.
  static bool SinglePublicPlaceType(PublicPlaceType type);

 private:
  KeptList<PlaceDto> places_;
  KeptList<PlaceTogetherDto> togethers_;
  KeptList<PlaceExploreDto> links_;
};

}  // namespace citywalk
