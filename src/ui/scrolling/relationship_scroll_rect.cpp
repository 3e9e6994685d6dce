#include "ui/scrolling/relationship_scroll_rect.hpp"

namespace citywalk {

HOST_COMPONENT(RelationshipScrollRect);

void RelationshipScrollRect::OnCreate() { dragGesture_ = Get<DragGesture>(); }

void RelationshipScrollRect::SetChildContent(Node& content) {
  _childContent = content;
  ISetChildSelf_ = true;
}

void RelationshipScrollRect::AddPanelContent(const std::string& name, Node& content) {
  panelContents_.emplace(name, content);
}

void RelationshipScrollRect::SetPanelContent(const std::string& name, Node& content) {
  if (!ISetChildSelf_) AddPanelContent(name, content);
  ResetPanelContent(name);
}

void RelationshipScrollRect::ResetPanelContent(const std::string& name) {
  if (std::exchange(ISetChildSelf_, false)) return;
  auto known = panelContents_.find(name);
  if (known != panelContents_.end()) _childContent = known->second;
}

void RelationshipScrollRect::OnLateUpdate() {
  if (!_childContent || !_parentContent) return;
  glm::vec2 outer = _parentContent->AnchoredPosition(), inner = _childContent->AnchoredPosition();
  if (IsLimitParentMOve) outer.y = std::max(std::min(outer.y, ParentHeight), 0.0f);
  _parentContent->SetAnchoredPosition(outer);
  if (outer.y < ParentHeight) inner = {0, 0};
  inner.y = std::max(inner.y, 0.0f);
  _childContent->SetAnchoredPosition(inner);
  if (dragGesture_) dragGesture_->SetEnabled(inner.y < 1);
}

}  // namespace citywalk
