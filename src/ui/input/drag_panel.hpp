#pragma once
#include "host/input/drag_gesture.hpp"

namespace citywalk {

enum class MainpageFunctionPanelStatus { Hide = 0, Half = 1, FullScreen = 2, OverScreen = 3 };

// The map screens' bottom sheet: follows the finger and settles hidden, half open or full.
class DragPanel : public Component {
 public:
  MainpageFunctionPanelStatus CurrentStatus = MainpageFunctionPanelStatus::Hide;
  Ref<citywalk::DragGesture> DragGesture;  // moves the panel's node
  Ref<Node> DragPanelRect;                 // that node
  float HideStateHightOther = 0, HalfStateHightOther = 558, FullScreenStateHightOther = 1084;  // anchored y
  float ShowFunctoinPanelAnimDuration = 0.12f;
  float sensitivity = 50;  // a shorter drag changes nothing
  FIELDS(DragPanel, Component, DragGesture, ShowFunctoinPanelAnimDuration, sensitivity)

  Event<> HideCallback, HalfCallback, FullCallback;  // it has settled there
  Event<float> OnDragCallback;                       // how far it was dragged, as a share of 1139 units

  void MoveTo(MainpageFunctionPanelStatus status);
  void CleanUp();  // no more progress

  void OnCreate() override;

 private:
  void dragStart();
  void drag();
  void dragEnd();
  void settled(MainpageFunctionPanelStatus status);

  glm::vec2 preRectPosition_{0};
  bool isOnDrag_ = true;  // ends of drags count
};

}  // namespace citywalk
