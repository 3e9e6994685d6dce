#pragma once
#include "host/camera.hpp"
#include "host/collider.hpp"
#include "host/picture.hpp"

namespace citywalk {

// The main scene's cameras. The pages' own has no view of its own: its background is what shows where no page is.
class CameraHelper : public Component {
 public:
  inline static Ref<CameraHelper> Instance;

  Ref<Camera> UiCamera, ArCamera, EffectCamera, LoginEffectCamera;
  Ref<citywalk::Node> canvas;
  FIELDS(CameraHelper, Component, UiCamera, ArCamera, EffectCamera, LoginEffectCamera, canvas)

  static Rect fullRect();         // the design's canvas, narrower where the screen is
  SharedPicture CaptureCamera();  // the pages as they are now; kept as `screenShot`
  SharedPicture rtSprite, screenShot;

  void OnCreate() override { Instance = this; }
  void OnLateUpdate() override;
};

struct CameraExtensions {
  static glm::vec2 MousePosition();  // of the primary pointer, in pixels from the screen's lower left corner
  static Collider* GetMouseRayHitTarget(const Camera& cam, std::optional<int> layer = {});
};

}  // namespace citywalk
