#include "app/lines/line_editor.hpp"

namespace citywalk {
HOST_COMPONENT(LineEditor);
}
