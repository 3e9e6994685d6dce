#include "ui/scrolling/my_scroll_rect.hpp"

#include "host/controls/scroll_bar.hpp"

namespace citywalk {

HOST_COMPONENT(MyScrollRect);
HOST_COMPONENT(MyEventScrollRect);

void MyScrollRect::OnBeginDrag(const PointerEvent& event) {
  bool before = Dragging();
  ScrollArea::OnBeginDrag(event);
  if (!before && Dragging()) OnDragBegin();
}

void MyScrollRect::OnEndDrag(const PointerEvent& event) {
  bool before = Dragging();
  ScrollArea::OnEndDrag(event);
  if (before && !Dragging()) OnDragEnd();
}

bool MyScrollRect::OnWheel(const PointerEvent& event, glm::vec2 notches) {
  return xtag != 1 && ScrollArea::OnWheel(event, notches);
}

}  // namespace citywalk
