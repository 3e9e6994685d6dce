#include "ui/scrolling/scroll_rect_drag_break.hpp"

#include "host/stage/tween.hpp"

namespace citywalk {

HOST_COMPONENT(ScrollRectDragBreak);

namespace {
constexpr float kMoveTime = 0.5f;
}

// By the area's own events, since a finger on one of its rows comes to it by another way than this one's.
void ScrollRectDragBreak::OnStart() {
  if (!scrollRect) scrollRect = Get<ScrollArea>();
  if (!scrollRect) return;
  scrollRect->onBeginDrag.Add(this, &ScrollRectDragBreak::OnBeginDrag);
  scrollRect->onDrag.Add(this, &ScrollRectDragBreak::drag);
  scrollRect->onEndDrag.Add(this, &ScrollRectDragBreak::endDrag);
}

void ScrollRectDragBreak::OnBeginDrag(const PointerEvent&) {
  startDrag_ = true;
  if (scrollRect) scrollRect->SetEnabled(true);
}

void ScrollRectDragBreak::endDrag() { startDrag_ = false; }

void ScrollRectDragBreak::drag() {
  if (!onDragBreakBound || !scrollRect->content) return;
  Node& content = *scrollRect->content;
  glm::vec2 view = scrollRect->View().Size();
  glm::vec2 hidden = glm::max(content.Size() - view, 0.0f), at = content.AnchoredPosition();
  if (startDrag_ && horizontal) {
    if (at.x > breakBoundSpace)
      onDragBreakBound(true);
    else if (at.x < -hidden.x - breakBoundSpace)
      onDragBreakBound(false);
  } else if (startDrag_) {
    if (at.y < -breakBoundSpace)
      onDragBreakBound(true);
    else if (at.y > breakBoundSpace + hidden.y)
      breakEnd(std::max(content.Height(), view.y));
  } else if (horizontal && at.y > breakBoundSpace + hidden.y) {
    content.SetAnchoredPosition({at.x, breakBoundSpace + hidden.y});
  }
}

void ScrollRectDragBreak::breakEnd(float height) {
  Ref<ScrollRectDragBreak> self = this;
  onDragBreakBound(false);
  if (!self || !scrollRect || !scrollRect->content) return;
  scrollRect->SetEnabled(false);
  if (++nums_ > 1 || moreHeight <= 0) return;
  Node& content = *scrollRect->content;
  content.SetHeight(height + moreHeight);
  AnchorYTo(content, content.AnchoredPosition().y + moreHeight, kMoveTime).OnComplete({this, [this] {
                                                                                         onLoadMove(true);
                                                                                       }});
}

void ScrollRectDragBreak::ResetMove() {
  if (!scrollRect || !scrollRect->content) return;
  Node& content = *scrollRect->content;
  float view = scrollRect->View().Height(), height = content.Height();
  content.SetHeight(height - moreHeight);
  AnchorYTo(content, height - view - moreHeight, kMoveTime)
      .OnComplete({this, &ScrollRectDragBreak::movedBack});
}

void ScrollRectDragBreak::movedBack() {
  nums_ = 0;
  startDrag_ = false;
  if (scrollRect) scrollRect->SetEnabled(true);
  onLoadMoveComplete(true);
}

}  // namespace citywalk
