#pragma once
#include "framework/screens/base_component.hpp"

namespace citywalk {

// Small components that layouts carry.

// A ground that is small while the app says so.
class SetUserBG : public Component {
 public:
  inline static int iFootState = 2;  // 1: small, 2: whole
  void OnUpdate() override;
};

// Marks the rectangle of a panel that stretches.
class StretchablePanel : public Component {
 public:
  Ref<Node> Rect;
  FIELDS(StretchablePanel, Component, Rect)
};

class TemplateUI : public BaseComponent {};
class AutoLabelList : public BaseComponent {};

}  // namespace citywalk
