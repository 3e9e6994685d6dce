#pragma once
#include <string>

#include "host/base/event.hpp"
#include "host/space/camera.hpp"

namespace citywalk {

// Lets a finger drag its body, always as far from the camera as it was. All that listen are told the body's
// name; at the end an empty one when the press had hit something else.
class DragObject : public Component {
 public:
  bool EnableDrag = false;
  Ref<Camera> cam;  // the camera of the AR scene when none is set
  Event<const std::string&> StartPressCallBack, PressCallBack, EndPressCallBack;
  FIELDS(DragObject, Component, EnableDrag, cam)

  void OnStart() override;
  void OnUpdate() override;

 private:
  void press();

  glm::vec3 offset_{0};    // from the finger to the body
  float screenDepth_ = 0;  // of the body when the drag began
  std::string dragName_;
  bool isDrage_ = false;
};

}  // namespace citywalk
