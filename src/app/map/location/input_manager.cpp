#include "app/map/location/input_manager.hpp"

namespace citywalk {

HOST_COMPONENT(InputManager);

}  // namespace citywalk
