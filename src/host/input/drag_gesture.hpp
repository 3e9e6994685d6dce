#pragma once
#include "host/base/event.hpp"
#include "host/base/smooth.hpp"
#include "host/data/fields.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// Moves its node with the primary pointer once that went down on the node or anything in it, whoever else
// follows the finger. Switched on in the middle of a drag it joins in; switched off, its drag ends.
class DragGesture : public Component {
 public:
  bool horizontal = true, vertical = true;
  bool inertia = false;
  float decelerationRate = 0.135f;  // what is left of the velocity after a second
  FIELDS(DragGesture, Component, horizontal, vertical, inertia, decelerationRate)

  Event<> OnDragStart, OnDrag, OnDragEnd;
  bool Dragging() const { return dragging_; }
  glm::vec2 velocity{0};  // in the parent's units a second

  void OnUpdate() override;
  void OnDisable() override;

 private:
  void move(glm::vec2 way);
  void end();

  bool dragging_ = false;
  glm::vec2 last_{0};
  SpeedMeter speed_;
};

}  // namespace citywalk
