#include "ui/scrolling/nested_scroll_rect.hpp"

namespace citywalk {

HOST_COMPONENT(NestedScrollRect);
HOST_COMPONENT(NewNestScrollRect);

void NestedScrollRect::Init() {
  _mainScrollRect = Get<ScrollArea>();
  if (!_mainScrollRect || !_mainScrollRect->content || !_childScrollRect || !_childScrollRect->content)
    return;
  if (!_mainViewBottom || !_mainScrollTop || !_mainScrollBottom) return;
  _scrollPosOffset = _mainScrollRect->content->Position() - _childScrollRect->content->Position();
  float top = _mainScrollTop->Position().y;
  _mainScrollRange = {top, _mainViewBottom->Position().y + top - _mainScrollBottom->Position().y};
  _isInit = true;
}

void NestedScrollRect::OnLateUpdate() {
  if (!_isInit || !_mainScrollRect || !_mainScrollRect->content || !_childScrollRect ||
      !_childScrollRect->content)
    return;
  constexpr float kOpen = 741;  // from here on the inner list scrolls
  citywalk::Node &main = *_mainScrollRect->content, &child = *_childScrollRect->content;
  glm::vec3 place = child.Position() + _scrollPosOffset;
  place.y = std::max(std::min(place.y, _mainScrollRange.y), _mainScrollRange.x - ChildTopSpace);
  main.SetPosition(place);
  glm::vec2 inner = child.AnchoredPosition();
  inner.y = std::max(inner.y, 0.0f);
  child.SetAnchoredPosition(main.AnchoredPosition().y < kOpen ? glm::vec2(0) : inner);
}

void NewNestScrollRect::OnBeginDrag(const PointerEvent& event) {
  if (ParentScrollRect) ParentScrollRect->OnBeginDrag(event);
}

void NewNestScrollRect::OnDrag(const PointerEvent& event) {
  if (!ParentScrollRect || !thisScrollRect) return;
  ParentScrollRect->OnDrag(event);
  bool sideways = std::abs(event.Step.x) > std::abs(event.Step.y);
  thisScrollRect->SetEnabled(sideways);
  ParentScrollRect->SetEnabled(!sideways);
}

void NewNestScrollRect::OnEndDrag(const PointerEvent& event) {
  if (!ParentScrollRect || !thisScrollRect) return;
  ParentScrollRect->OnEndDrag(event);
  ParentScrollRect->SetEnabled(true);
  thisScrollRect->SetEnabled(true);
}

}  // namespace citywalk
