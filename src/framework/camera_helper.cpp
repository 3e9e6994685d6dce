#include "framework/camera_helper.hpp"

#include "framework/screen_manager.hpp"
#include "host/input.hpp"

namespace citywalk {
HOST_COMPONENT(CameraHelper);

Rect CameraHelper::fullRect() {
  float width = std::floor(ScreenManager::ScreenAspectRatio() * ScreenManager::BASE_H);
  return {{0, 0}, {std::min(width, ScreenManager::BASE_W), ScreenManager::BASE_H}};
}

SharedPicture CameraHelper::CaptureCamera() {
  glm::ivec2 size = fullRect().Size;
  screenShot = host().Screen.Capture(*canvas, size.x, size.y, host().Screen.Ground);
  if (screenShot) screenShot->Pivot = {0, 0};
  return screenShot;
}

void CameraHelper::OnLateUpdate() {
  if (UiCamera && UiCamera->clearFlags == Camera::ClearFlags::SolidColor)
    host().Screen.Ground = UiCamera->backgroundColor;
}

glm::vec2 CameraExtensions::MousePosition() {
  return host().Screen.FromWorld({host().Input.Position(), 0});
}

Collider* CameraExtensions::GetMouseRayHitTarget(const Camera& cam, std::optional<int> layer) {
  return CastRay(cam.ScreenPointToRay(MousePosition()), layer);
}

}  // namespace citywalk
