#pragma once
#include <map>
#include <string>

#include "host/input/drag_gesture.hpp"

namespace citywalk {

// A sheet that rises to its full height before the list in it scrolls. Which list that is changes with the
// panels.
class RelationshipScrollRect : public Component {
 public:
  bool IsLimitParentMOve = true;
  float ParentHeight = 1334;
  Ref<Node> _parentContent, _childContent;
  FIELDS(RelationshipScrollRect, Component, IsLimitParentMOve, ParentHeight, _parentContent, _childContent)

  void SetChildContent(Node& content);                           // wins over the next choice by panel
  void AddPanelContent(const std::string& name, Node& content);  // the first of a name stays
  void SetPanelContent(const std::string& name, Node& content);
  void ResetPanelContent(const std::string& name);

  void OnCreate() override;
  void OnLateUpdate() override;

 private:
  bool ISetChildSelf_ = false;  // a content was just set directly
  std::map<std::string, Ref<Node>> panelContents_;
  Ref<DragGesture> dragGesture_;
};

}  // namespace citywalk
