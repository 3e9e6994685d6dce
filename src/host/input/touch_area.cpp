#include "host/input/touch_area.hpp"

namespace citywalk {

HOST_COMPONENT(TouchArea);

}  // namespace citywalk
