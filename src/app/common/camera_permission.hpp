#pragma once
#include "host/tasks/task.hpp"

namespace citywalk {

// Asks for the camera until the visitor allows it or gives up. `function`: what it is needed for.
Task<bool> CameraAllowed(std::string function = "AR");
// Whether pictures may be kept; explains once what for.
Task<bool> GalleryAllowed();

}  // namespace citywalk
