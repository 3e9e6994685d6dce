#pragma once
#include "app/town/area/place_service.hpp"
#include "app/town/area/public_place_service.hpp"
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

// Hands the sights and service points to whoever knows only the controller's name.
class PlaceCtrl : public ControllerBase {
 public:
  Ref<citywalk::PlaceService> PlaceService = citywalk::PlaceService::Instance;
  Ref<citywalk::PublicPlaceService> PublicPlaceService = citywalk::PublicPlaceService::Instance;
};

}  // namespace citywalk
