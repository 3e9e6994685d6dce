#include "host/drawing/canvas.hpp"

namespace citywalk {

HOST_COMPONENT(Canvas);

}  // namespace citywalk
