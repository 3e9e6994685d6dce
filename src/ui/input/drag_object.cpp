#include "ui/input/drag_object.hpp"

#include "framework/device/camera_helper.hpp"
#include "host/host.hpp"
#include "host/input/input.hpp"

namespace citywalk {
HOST_COMPONENT(DragObject);

void DragObject::OnStart() {
  if (!cam && CameraHelper::Instance) cam = CameraHelper::Instance->ArCamera;
}

void DragObject::OnUpdate() {
  Input& input = host().Input;
  if (!EnableDrag || !cam) return;
  if (isDrage_) {
    node().SetPosition(cam->ScreenToWorldPoint({CameraExtensions::MousePosition(), screenDepth_}) + offset_);
    PressCallBack(dragName_);
  }
  if (input.WentDown()) press();
  if (!input.WentUp()) return;
  isDrage_ = false;
  EndPressCallBack(dragName_);
}

void DragObject::press() {
  Collider* hit = CameraExtensions::GetMouseRayHitTarget(*cam);
  isDrage_ = hit && &hit->node() == &node();
  dragName_ = isDrage_ ? node().Name() : "";
  if (!isDrage_) return;
  screenDepth_ = cam->WorldToScreenPoint(node().Position()).z;
  offset_ = node().Position() - cam->ScreenToWorldPoint({CameraExtensions::MousePosition(), screenDepth_});
  StartPressCallBack(dragName_);
}

}  // namespace citywalk
