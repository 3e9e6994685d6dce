#pragma once
#include "host/label.hpp"
#include "host/mesh_renderer.hpp"
#include "ui/collision_object.hpp"
#include "ui/drag_object.hpp"
#include "ui/flights.hpp"

namespace citywalk {

// A dark lantern that the visitor hangs up: it lights when it reaches its hook.
class ToolkitLantern : public Component {
 public:
  void OnCreate() override;
  void OnEnable() override;

 private:
  void light(bool on);
  void hang();

  Ref<citywalk::Node> hook;
  Ref<Label> hint;
  FIELDS(ToolkitLantern, Component, hook, hint)
  glm::vec3 start_{0};
  Color dark_;
};

}  // namespace citywalk
