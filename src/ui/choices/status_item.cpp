#include "ui/choices/status_item.hpp"

#include "framework/screens/event_trigger_listener.hpp"

namespace citywalk {
HOST_COMPONENT(QtButton);
HOST_COMPONENT(StatusItem);

void TwoLooks::SetText(const std::string& text) {
  if (Text) Text->SetText(text);
}

void TwoLooks::SetStateUI(bool isActive) {
  if (ActiveImage) {
    ActiveImage->node().SetActive(isActive);
    if (isActive) ActiveImage->color = ActiveImageColor;
  }
  if (InactiveImage) {
    InactiveImage->node().SetActive(!isActive);
    if (!isActive) InactiveImage->color = InactiveImageColor;
  }
  if (Text) Text->color = isActive ? ActiveTextColor : InactiveTextColor;
}

void QtButton::OnCreate() {
  mLastState_ = IsActive;
  SetStateUI(IsActive);
}

void QtButton::OnUpdate() {
  if (IsActive == mLastState_) return;
  mLastState_ = IsActive;
  SetStateUI(IsActive);
}

void QtButton::OnPointerClick(const PointerEvent&) {
  Ref<QtButton> self = this;  // the handler may end it
  OnClick(&node(), IsActive);
  if (self) IsActive = !IsActive;
}

void StatusItem::OnCreate() { EventTriggerListener::Get(node()).OnClick.Add(this, &StatusItem::click); }

void StatusItem::SetIsActive(bool active) {
  isActive = active;
  SetStateUI(active);
}

void StatusItem::click(Node* tapped) {
  if (!isActive && ForbidWhenInActive) return;
  Ref<StatusItem> self = this;
  OnClick(tapped, isActive);
  if (self && ChangeOnClick) SetIsActive(!isActive);
}

}  // namespace citywalk
