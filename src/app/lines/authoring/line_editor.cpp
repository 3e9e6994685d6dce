#include "app/lines/authoring/line_editor.hpp"

namespace citywalk {
HOST_COMPONENT(LineEditor);
}
