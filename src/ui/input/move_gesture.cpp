#include "ui/input/move_gesture.hpp"

#include "framework/device/camera_helper.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/input/input.hpp"

namespace citywalk {
HOST_COMPONENT(MoveGesture);

void MoveGesture::ResetPos() { node().SetPosition(MainCamera->ScreenToWorldPoint(_startPos_)); }

// Its distance comes from where it stood at first: before the camera, so at a z below zero.
void MoveGesture::place(glm::vec2 point) {
  point = glm::clamp(point, glm::vec2(0), host().Screen.Size());
  node().SetWorldRotation(MainCamera->node().WorldRotation());
  node().SetPosition(MainCamera->ScreenToWorldPoint({point, -_startPos_.z}));
}

void MoveGesture::UpdateModelPos() {
  Ref<Camera> seen_by = CameraHelper::Instance ? CameraHelper::Instance->ArCamera : MainCamera;
  place(seen_by->WorldToScreenPoint(node().Position()));
}

void MoveGesture::OnUpdate() {
  if (!Unable || !MainCamera) return;
  if (!host().Input.Held()) {
    _isSelect_ = false;
    return UpdateModelPos();
  }
  glm::vec2 pointer = CameraExtensions::MousePosition();
  if (Collider* hit = _isSelect_ ? nullptr : CameraExtensions::GetMouseRayHitTarget(*MainCamera, Layer)) {
    _isSelect_ = true;
    _touchObjPosOffset_ = glm::vec2(MainCamera->WorldToScreenPoint(hit->node().Position())) - pointer;
    OnObjClickStart();
  }
  if (_isSelect_) place(pointer + _touchObjPosOffset_);
}

}  // namespace citywalk
