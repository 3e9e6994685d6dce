#pragma once
#include "framework/screens/base_component.hpp"
#include "host/controls/toggle.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// One of the places where a line can be started. A tap chooses it; who fills the row lets go of the other.
class SelfGuideRouteItemView : public BaseComponent {
 public:
  Ref<Toggle> IsOnToggle;
  Ref<Label> RouteNameText;
  int RouteId = 0;  // the visitor's line that starts there
  Callback<Toggle*, bool> OnAction;

  void OnCreate() override;

 private:
  Ref<Node> OnClick;
  FIELDS(SelfGuideRouteItemView, BaseComponent, IsOnToggle, RouteNameText, OnClick)
};

}  // namespace citywalk
