#include "host/drawing/mask.hpp"

namespace citywalk {

HOST_COMPONENT(Mask);

}  // namespace citywalk
