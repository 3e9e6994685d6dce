#include "app/map/map_service.hpp"

namespace citywalk {
HOST_COMPONENT(MapService);
}
