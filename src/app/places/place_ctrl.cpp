#include "app/places/place_ctrl.hpp"

namespace citywalk {
HOST_COMPONENT(PlaceCtrl);
}  // namespace citywalk
