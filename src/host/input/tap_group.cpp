#include "host/input/tap_group.hpp"

namespace citywalk {

HOST_COMPONENT(TapGroup);

}  // namespace citywalk
