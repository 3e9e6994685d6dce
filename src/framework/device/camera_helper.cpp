#include "framework/device/camera_helper.hpp"

#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/input/input.hpp"

namespace citywalk {
HOST_COMPONENT(CameraHelper);

SharedPicture CameraHelper::CaptureCamera() {
  Screen& screen = host().Screen;
  glm::ivec2 size = screen.Size();
  screenShot = screen.Capture(*canvas, size.x, size.y, screen.Ground);
  if (screenShot) screenShot->Pivot = {0, 0};
  return screenShot;
}

void CameraHelper::ClearUi(Camera::ClearFlags flags) {
  if (Instance && Instance->UiCamera) Instance->UiCamera->clearFlags = flags;
}

void CameraHelper::ShowLoginEffects(bool shown) {
  if (!Instance || !Instance->LoginEffectCamera) return;
  Instance->LoginEffectCamera->depth = 2;
  Instance->LoginEffectCamera->node().SetActive(shown);
}

void CameraHelper::OnLateUpdate() {
  if (!UiCamera) return;
  bool solid = UiCamera->clearFlags == Camera::ClearFlags::SolidColor;
  if (solid) host().Screen.Ground = UiCamera->backgroundColor;
  if (ArCamera && ArCamera->View) ArCamera->View->SetActive(!solid);
}

glm::vec2 CameraExtensions::MousePosition() { return host().Screen.FromWorld({host().Input.Position(), 0}); }

Collider* CameraExtensions::GetMouseRayHitTarget(const Camera& cam, std::optional<int> layer) {
  return CastRay(cam.ScreenPointToRay(MousePosition()), layer);
}

}  // namespace citywalk
