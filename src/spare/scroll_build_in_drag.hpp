#pragma once
#include "host/controls/scroll_area.hpp"
#include "host/input/drag_gesture.hpp"

namespace citywalk {

// A page whose upper part moves away before the list below scrolls: the outer content follows the finger up
// to its top, then the inner list takes over, and back.
class ScrollBuildInDrag : public Component {
 public:
  bool IsLimitParentMove = true;
  float lowHeight = 0;  // the outer content's rest position
  Ref<Node> parentContent;
  Ref<ScrollArea> childScrollRect;
  float minViewSizeY = 0;
  glm::vec4 padding{
      0};             // top, bottom, left, right; the top also holds the inner content while the outer moves
  bool reset = true;  // back to rest whenever it is enabled
  FIELDS(ScrollBuildInDrag, Component, IsLimitParentMove, lowHeight, parentContent, childScrollRect,
         minViewSizeY, padding, reset)

  Event<> OnDragEnd;  // the inner list has taken over

  void SetChildScroll(ScrollArea& scroll);
  ScrollArea* GetChildScroll() const { return childScrollRect; }
  void ResetPosition();
  void SetViewPadding(glm::vec4 more);
  citywalk::DragGesture& DragGesture();

  void OnCreate() override { DragGesture(); }
  void OnEnable() override;
  void OnLateUpdate() override;

 private:
  float top() const;
  void handOver(float top);

  Ref<citywalk::DragGesture> dragGesture_;
  bool isDragEndExcute_ = false;
};

}  // namespace citywalk
