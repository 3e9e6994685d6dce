#pragma once
#include "app/places/place_service.hpp"
#include "app/places/public_place_service.hpp"
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

// Hands the sights and service points to whoever knows only the controller's name.
class PlaceCtrl : public ControllerBase {
 public:
  Ref<citywalk::PlaceService> PlaceService = citywalk::PlaceService::Instance;
  Ref<citywalk::PublicPlaceService> PublicPlaceService = citywalk::PublicPlaceService::Instance;
};

}  // namespace citywalk
