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
  if (isDrage) {
    node().SetPosition(cam->ScreenToWorldPoint({CameraExtensions::MousePosition(), screenDepth}) + offset);
    PressCallBack(dragName);
  }
  if (input.WentDown()) press();
  if (!input.WentUp()) return;
  isDrage = false;
  EndPressCallBack(dragName);
}

void DragObject::press() {
  Collider* hit = CameraExtensions::GetMouseRayHitTarget(*cam);
  isDrage = hit && &hit->node() == &node();
  dragName = isDrage ? node().Name() : "";
  if (!isDrage) return;
  screenDepth = cam->WorldToScreenPoint(node().Position()).z;
  offset = node().Position() - cam->ScreenToWorldPoint({CameraExtensions::MousePosition(), screenDepth});
  StartPressCallBack(dragName);
}

}  // namespace citywalk
