#pragma once
#include "host/base/event.hpp"
#include "host/base/smooth.hpp"
#include "host/data/fields.hpp"
#include "host/input/pointer.hpp"

namespace citywalk {

class ScrollBar;
enum class MovementType { Unrestricted = 0, Elastic = 1, Clamped = 2 };
BOOST_DESCRIBE_ENUM(MovementType, Unrestricted, Elastic, Clamped)
enum class ScrollBarVisibility { Permanent = 0, AutoHide = 1, AutoHideAndExpandViewport = 2 };
BOOST_DESCRIBE_ENUM(ScrollBarVisibility, Permanent, AutoHide, AutoHideAndExpandViewport)

// Moves its content under a viewport: by finger, with inertia, by wheel, by scroll bar and by code.
class ScrollArea : public Component, public DragHandler, public WheelHandler {
 public:
  Ref<Node> content;
  Ref<Node> viewport;  // its own node when none is set
  bool horizontal = true, vertical = true;
  MovementType movementType = MovementType::Elastic;
  float elasticity = 0.1f;  // seconds that an end takes to come back
  bool inertia = true;
  float decelerationRate = 0.135f;  // what is left of the velocity after a second
  float scrollSensitivity = 100;    // units for a notch of the wheel
  Ref<ScrollBar> horizontalScrollbar, verticalScrollbar;
  ScrollBarVisibility horizontalScrollbarVisibility = ScrollBarVisibility::Permanent;
  ScrollBarVisibility verticalScrollbarVisibility = ScrollBarVisibility::Permanent;
  float horizontalScrollbarSpacing = 0, verticalScrollbarSpacing = 0;
  FIELDS(ScrollArea, Component, content, viewport, horizontal, vertical, movementType, elasticity, inertia,
         decelerationRate, scrollSensitivity, horizontalScrollbar, verticalScrollbar,
         horizontalScrollbarVisibility, verticalScrollbarVisibility, horizontalScrollbarSpacing,
         verticalScrollbarSpacing)

  Node& View() const { return viewport ? *viewport : node(); }

  // Movement
  glm::vec2 velocity{0};  // units a second
  void StopMovement();
  // Moves the content together with what it shows, so that nobody sees a movement.
  void Shift(glm::vec2 way);
  bool Dragging() const { return finger_.has_value(); }

  // 0 is the left and the lower end, 1 the right and the upper one
  glm::vec2 NormalizedPosition();
  void SetHorizontalNormalizedPosition(float position) { setNormalized(0, position); }
  void SetVerticalNormalizedPosition(float position) { setNormalized(1, position); }
  // Raised in the late step of every frame in which the content or the view moved or changed its size,
  // whoever did it.
  Event<glm::vec2> onValueChanged;

  // A finger's way; others may hand theirs on. The events follow each step, also while the area is disabled.
  bool OnCatch(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  bool OnWheel(const PointerEvent& event, glm::vec2 notches) override;
  Event<const PointerEvent&> onBeginDrag, onDrag, onEndDrag;

  void OnStart() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 protected:
  // Every position that the area itself gives its content.
  virtual void setContentPosition(glm::vec2 position);
  virtual void onAxisAtRest() {}  // in each frame after a drag for each axis that has come to rest

 private:
  struct Place {
    Rect View, Content;  // in the viewport's coordinates; a small content counts as large as the view
    glm::vec2 Position{0};
    bool operator==(const Place&) const = default;
  };
  bool scrolls(int axis) const { return axis == 0 ? horizontal : vertical; }
  Place measure();
  glm::vec2 wayBack(const Place& place, glm::vec2 moved) const;
  glm::vec2 normalized(const Place& place) const;
  void setNormalized(int axis, float position);
  void glide(const Place& place, float seconds);
  void followWheel(const Place& place);
  void showBars(const Place& place);
  void grip(const PointerEvent& event);
  void pull(const PointerEvent& event);
  ScrollArea* outerFor(const PointerEvent& event) const;

  std::optional<int> finger_;
  glm::vec2 drag_from_{0}, content_from_{0}, last_set_{0};
  SpeedMeter speed_;
  Ref<ScrollArea> handed_to_;
  glm::vec2 wheel_{0};  // still to go
  std::optional<Place> last_;
};

}  // namespace citywalk
