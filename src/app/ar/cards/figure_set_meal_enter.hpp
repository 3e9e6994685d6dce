#pragma once
#include "framework/screens/base_component.hpp"

namespace citywalk {

// On the button of the line's cards: a red dot tells that one of them has something new to say.
class FigureSetMealEnter : public BaseComponent {
 public:
  void OnCreate() override;
  void OnEnable() override;

 private:
  Ref<Node> redTipsObj;
  FIELDS(FigureSetMealEnter, BaseComponent, redTipsObj)
};

}  // namespace citywalk
