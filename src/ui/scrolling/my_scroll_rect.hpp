#pragma once
#include "host/controls/scroll_area.hpp"

namespace citywalk {

// The scroll area of the map and of most pages.
class MyScrollRect : public ScrollArea {
 public:
  Event<> OnDragBegin, OnDragEnd;
  Event<> OnDragInertiaEnd;  // in each frame after a drag, for each axis at rest
  int xtag = 0;              // 1: leaves the mouse wheel to others
  FIELDS(MyScrollRect, ScrollArea, xtag)

  void OnBeginDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  bool OnWheel(const PointerEvent& event, glm::vec2 notches) override;

 protected:
  void onAxisAtRest() override { OnDragInertiaEnd(); }
};

// A scroll area by the name that some layouts know it by.
class MyEventScrollRect : public ScrollArea {
 public:
  FIELDS(MyEventScrollRect, ScrollArea)
};

}  // namespace citywalk
