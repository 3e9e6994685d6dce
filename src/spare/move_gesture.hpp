#pragma once
#include "host/base/event.hpp"
#include "host/space/camera.hpp"

namespace citywalk {

// Lets a finger drag its body over the screen, turned like the camera and never beyond the edge.
class MoveGesture : public Component {
 public:
  bool Unable = true;  // works while this is on
  Ref<Camera> MainCamera;
  int Layer = 0;  // of what a finger can take hold of
  Callback<> OnObjClickStart;
  FIELDS(MoveGesture, Component, Unable, MainCamera, Layer)

  void ResetPos();
  void UpdateModelPos();  // back to where it can be seen

  void OnCreate() override { startPos_ = node().Position(); }
  void OnUpdate() override;

 private:
  void place(glm::vec2 point);

  glm::vec3 startPos_{0};
  glm::vec2 touchObjPosOffset_{0};  // from the finger to the body
  bool isSelect_ = false;
};

}  // namespace citywalk
