#include "host/input/drag_gesture.hpp"

#include "host/host.hpp"
#include "host/input/input.hpp"

namespace citywalk {

HOST_COMPONENT(DragGesture);

void DragGesture::OnUpdate() {
  Input& input = host().Input;
  Clock& clock = host().Clock;
  if (dragging_ && !input.Held()) {
    end();
  } else if (!dragging_ && input.Held() && input.PressNode() && input.PressNode()->IsBelow(node()) &&
             glm::distance(input.Position(), input.PressPosition()) >= Input::kDragStart) {
    dragging_ = true;
    last_ = input.Position();
    velocity = {0, 0};
    speed_.Begin(clock.Now() - clock.Step(), node().AnchoredPosition());
    return OnDragStart();
  }
  if (dragging_) {
    const Node& parent = *node().Parent();
    glm::vec2 at = input.Position();
    move(LocalPoint(parent, at) - LocalPoint(parent, std::exchange(last_, at)));
    velocity = speed_.Follow(clock.Now(), node().AnchoredPosition());
    OnDrag();
  } else if (velocity != glm::vec2(0)) {
    velocity *= std::pow(decelerationRate, clock.Step());
    if (!inertia || glm::length(velocity) < 1 || input.WentDown()) velocity = {0, 0};
    move(velocity * clock.Step());
  }
}

void DragGesture::move(glm::vec2 way) {
  if (!horizontal) way.x = 0;
  if (!vertical) way.y = 0;
  if (way != glm::vec2(0)) node().SetAnchoredPosition(node().AnchoredPosition() + way);
}

void DragGesture::end() {
  dragging_ = false;
  OnDragEnd();
}

void DragGesture::OnDisable() {
  velocity = {0, 0};
  if (dragging_) end();
}

}  // namespace citywalk
