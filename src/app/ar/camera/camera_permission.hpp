#pragma once
#include "host/tasks/task.hpp"

namespace citywalk {

// Asks for the camera until the visitor allows it or gives up.
Task<bool> CameraAllowed();

}  // namespace citywalk
