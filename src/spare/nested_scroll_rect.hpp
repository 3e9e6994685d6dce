#pragma once
#include "ui/scrolling/my_scroll_rect.hpp"

namespace citywalk {

// A page whose content follows that of an inner list within limits.
class NestedScrollRect : public Component {
 public:
  Ref<ScrollArea> _childScrollRect;
  Ref<Node> _mainViewBottom, _mainScrollTop, _mainScrollBottom;  // mark positions
  FIELDS(NestedScrollRect, Component, _childScrollRect, _mainViewBottom, _mainScrollTop, _mainScrollBottom)

  void Init();  // measures; from then on it follows
  void OnLateUpdate() override;

 private:
  static constexpr float ChildTopSpace = 100;
  Ref<ScrollArea> mainScrollRect_;
  glm::vec3 scrollPosOffset_{0};
  glm::vec2 mainScrollRange_{0};  // lowest and highest y in the world
  bool isInit_ = false;
};

// On a sideways list inside an upright one: each step of a drag decides which of the two moves.
class NewNestScrollRect : public Component, public DragHandler {
 public:
  Ref<ScrollArea> ParentScrollRect;
  FIELDS(NewNestScrollRect, Component, ParentScrollRect)

  void OnCreate() override { thisScrollRect_ = Get<MyScrollRect>(); }
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

 private:
  Ref<MyScrollRect> thisScrollRect_;
};

}  // namespace citywalk
