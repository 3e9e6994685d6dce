#pragma once
#include "host/drawing/picture.hpp"
#include "host/space/camera.hpp"
#include "host/space/collider.hpp"

namespace citywalk {

// On the main scene: its cameras, and the still picture that stands for the main screen while another page
// covers it. The pages' own camera has no view; its background is the ground on which they lie.
class CameraHelper : public Component {
 public:
  inline static Ref<CameraHelper> Instance;

  Ref<Camera> UiCamera, ArCamera, EffectCamera, LoginEffectCamera;
  Ref<Node> canvas;
  FIELDS(CameraHelper, Component, UiCamera, ArCamera, EffectCamera, LoginEffectCamera, canvas)

  // Nothing happens without a main scene. With Depth, what the AR camera sees stands behind the pages
  static void ClearUi(Camera::ClearFlags flags);
  static void ShowLoginEffects(bool shown);  // before the pages

  SharedPicture CaptureCamera();  // of all screens, without popups and toasts; kept as `screenShot`
  SharedPicture rtSprite;         // what the main screen shows
  SharedPicture screenShot;       // the latest one

  void OnCreate() override { Instance = this; }
  void OnLateUpdate() override;
};

struct CameraExtensions {
  static glm::vec2 MousePosition();  // of the primary pointer, in pixels from the screen's lower left corner
  static Collider* GetMouseRayHitTarget(const Camera& cam, std::optional<int> layer = {});
};

}  // namespace citywalk
