#include "framework/camera_helper.hpp"

#include "host/host.hpp"
#include "host/screen.hpp"

namespace citywalk {
HOST_COMPONENT(CameraHelper);

SharedPicture CameraHelper::CaptureCamera() {
  Screen& screen = host().Screen;
  glm::ivec2 size = screen.Size();
  return screenShot = screen.Capture(node(), size.x, size.y, screen.Ground);
}

}  // namespace citywalk
