#include "app/example/toolkit_lantern.hpp"

namespace citywalk {
HOST_COMPONENT(ToolkitLantern);

void ToolkitLantern::OnCreate() {
  start_ = node().LocalPosition();
  dark_ = Get<MeshRenderer>()->color;
  Get<CollisionObject>()->EnterCallBack.Add(this, [this](const std::string&) { hang(); });
}

void ToolkitLantern::OnEnable() {
  node().SetLocalPosition(start_);
  light(false);
}

void ToolkitLantern::light(bool on) {
  auto& body = *Get<MeshRenderer>();
  body.lit = !on;
  body.color = on ? Color() : dark_;
  Get<DragObject>()->EnableDrag = Get<CollisionObject>()->EnableCollsion = !on;
  hint->SetText(on ? "灯亮了，愿今夜平安" : "把灯笼挂到梁上去");
}

void ToolkitLantern::hang() {
  light(true);
  Get<MoveTo>()->Move(*hook);
}

}  // namespace citywalk
