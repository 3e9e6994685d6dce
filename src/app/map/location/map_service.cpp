#include "app/map/location/map_service.hpp"

namespace citywalk {
HOST_COMPONENT(MapService);
}
