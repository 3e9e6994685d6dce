#include "ui/lists/list_top.hpp"

namespace citywalk {
HOST_COMPONENT(ListTop);
}
