#pragma once
#include "framework/screens/base_component.hpp"

namespace citywalk {

// On the button of the notebook: a red dot tells of new clues.
class CluesEnter : public BaseComponent {
 public:
  void OnCreate() override;
  void OnEnable() override { refresh(); }

 private:
  void refresh();

  Ref<Node> redTipsObj;
  FIELDS(CluesEnter, BaseComponent, redTipsObj)
};

}  // namespace citywalk
