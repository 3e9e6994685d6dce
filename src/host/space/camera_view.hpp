#pragma once
#include "host/drawing/graphic.hpp"
#include "host/space/camera.hpp"

namespace citywalk {

// Shows in its rectangle what a camera sees, for as long as that camera runs. Things far away are drawn
// first, triangle by triangle and flat body by flat body; where two pass through each other it shows.
class CameraView : public Graphic {
 public:
  Ref<Camera> camera;
  FIELDS(CameraView, Graphic, camera)

  bool Shows(const Node& body) const;

  void OnLateUpdate() override;
  void Paint(Brush& brush) override;
  bool Holds(glm::vec2 point) const override;

 private:
  float alphaOf(const Node& body) const;
};

}  // namespace citywalk
