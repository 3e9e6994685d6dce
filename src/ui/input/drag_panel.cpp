#include "ui/input/drag_panel.hpp"

#include "framework/screens/safe_area_panel.hpp"
#include "framework/screens/screen_manager.hpp"
#include "host/stage/tween.hpp"

namespace citywalk {

HOST_COMPONENT(DragPanel);

using Status = MainpageFunctionPanelStatus;

void DragPanel::OnCreate() {
  float scale = ScreenManager::ScreenLocalScale();
  HideStateHightOther = SafeAreaPanel::BottomLineMagin;
  HalfStateHightOther = 558 * scale;
  FullScreenStateHightOther = 1084 * scale;
  if (!DragGesture) DragGesture = node().GetOrAdd<citywalk::DragGesture>();
  DragGesture->horizontal = false;
  DragPanelRect = DragGesture->node();
  for (Event<>* event : {&DragGesture->OnDragStart, &DragGesture->OnDrag, &DragGesture->OnDragEnd})
    event->Clear();
  DragGesture->OnDragStart.Add(this, &DragPanel::dragStart);
  DragGesture->OnDrag.Add(this, &DragPanel::drag);
  DragGesture->OnDragEnd.Add(this, &DragPanel::dragEnd);
}

void DragPanel::CleanUp() {
  if (DragGesture) DragGesture->OnDrag.Remove(this, &DragPanel::drag);
}

void DragPanel::dragStart() {
  DragPanelRect->SetActive(true);
  preRectPosition_ = DragPanelRect->AnchoredPosition();
}

void DragPanel::drag() {
  OnDragCallback(std::abs(DragPanelRect->AnchoredPosition().y - preRectPosition_.y) / 1139);
}

void DragPanel::dragEnd() {
  if (!isOnDrag_) return;
  glm::vec2 at = DragPanelRect->AnchoredPosition();
  Status target = CurrentStatus;
  if (glm::distance(at, preRectPosition_) > sensitivity) {
    if (at.y > HalfStateHightOther)
      target = Status::FullScreen;
    else
      target = CurrentStatus == Status::Hide ? Status::Half : Status::Hide;
  }
  MoveTo(target);
}

void DragPanel::MoveTo(Status status) {
  isOnDrag_ = false;
  if (status == Status::OverScreen || !DragPanelRect) return;
  KillTweens(*DragPanelRect);  // it won't settle where it was going before
  const float heights[] = {HideStateHightOther, HalfStateHightOther, FullScreenStateHightOther};
  AnchorYTo(*DragPanelRect, heights[static_cast<int>(status)], ShowFunctoinPanelAnimDuration)
      .OnComplete({this, [this, status] { settled(status); }});
}

// A full panel is closed by its screen, not by a drag.
void DragPanel::settled(Status status) {
  CurrentStatus = status;
  if (DragGesture) DragGesture->SetEnabled(status != Status::FullScreen);
  isOnDrag_ = true;
  (status == Status::Hide ? HideCallback : status == Status::Half ? HalfCallback : FullCallback)();
}

}  // namespace citywalk
