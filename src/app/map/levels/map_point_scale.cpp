#include "app/map/levels/map_point_scale.hpp"

namespace citywalk {
HOST_COMPONENT(MapPointScale);
}
