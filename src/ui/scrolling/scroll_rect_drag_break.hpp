#pragma once
#include "host/controls/scroll_area.hpp"

namespace citywalk {

// Beside a scroll area: reports when its content is pulled past an end, and makes room there for what a list
// loads.
class ScrollRectDragBreak : public Component, public DragHandler {
 public:
  Callback<bool> onDragBreakBound;    // true: past the start, false: past the end. Without it nothing happens
  Callback<bool> onLoadMove;          // the room has been made
  Callback<bool> onLoadMoveComplete;  // and taken back
  float breakBoundSpace = 100;
  Ref<ScrollArea> scrollRect;  // that of its own node when none is set
  bool horizontal = false;
  float moreHeight = 100;
  FIELDS(ScrollRectDragBreak, Component, breakBoundSpace, scrollRect, horizontal, moreHeight)

  void ResetMove();

  void OnStart() override;
  void OnBeginDrag(const PointerEvent& event) override;

 private:
  void endDrag();
  void drag();
  void breakEnd(float height);
  void movedBack();

  int nums_ = 0;  // pulls past the end since the last reset
  bool startDrag_ = false;
};

}  // namespace citywalk
