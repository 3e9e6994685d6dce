#pragma once
#include "host/space/mesh_renderer.hpp"
#include "host/text/label.hpp"
#include "ui/input/collision_object.hpp"
#include "ui/input/drag_object.hpp"
#include "ui/media/move_to.hpp"

namespace citywalk {

// A dark lantern that the visitor hangs up: it lights when it reaches its hook.
class ToolkitLantern : public Component {
 public:
  void OnCreate() override;
  void OnEnable() override;

 private:
  void light(bool on);
  void hang();

  Ref<Node> hook;
  Ref<Label> hint;
  FIELDS(ToolkitLantern, Component, hook, hint)
  glm::vec3 start_{0};
  Color dark_;
};

}  // namespace citywalk
