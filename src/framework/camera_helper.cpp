#include "framework/camera_helper.hpp"

#include "host/host.hpp"
#include "host/input.hpp"
#include "host/screen.hpp"

namespace citywalk {
HOST_COMPONENT(CameraHelper);

SharedPicture CameraHelper::CaptureCamera() {
  Screen& screen = host().Screen;
  glm::ivec2 size = screen.Size();
  screenShot = screen.Capture(*canvas, size.x, size.y, screen.Ground);
  if (screenShot) screenShot->Pivot = {0, 0};
  return screenShot;
}

void CameraHelper::OnLateUpdate() {
  if (UiCamera && UiCamera->clearFlags == Camera::ClearFlags::SolidColor)
    host().Screen.Ground = UiCamera->backgroundColor;
}

glm::vec2 CameraExtensions::MousePosition() { return host().Screen.FromWorld({host().Input.Position(), 0}); }

Collider* CameraExtensions::GetMouseRayHitTarget(const Camera& cam, std::optional<int> layer) {
  return CastRay(cam.ScreenPointToRay(MousePosition()), layer);
}

}  // namespace citywalk
