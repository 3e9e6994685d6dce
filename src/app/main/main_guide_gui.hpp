#pragma once
#include "framework/screens/base_gui.hpp"

namespace citywalk {

// Three pages about the main screen, turned with a finger.
class MainGuideGui : public BaseGui {
 public:
  void Init() override;
  void OnUpdate() override;

  void Prev();
  void Next();
  void LoginUserPackage();  // the packages' own guide, after a login

 private:
  void followTouch();
  void turnTo(int page);
  void finish();

  Ref<Node> panel, knowBtn, CloseBtn, curBar, pos;
  FIELDS(MainGuideGui, BaseGui, panel, knowBtn, CloseBtn, curBar, pos)

  enum FingerState { FINGER_STATE_NULL, FINGER_STATE_TOUCH, FINGER_STATE_ADD };  // ADD: it has turned a page
  FingerState fingerTouchState_ = FINGER_STATE_NULL;
  glm::vec2 fingerBegin_{0};
  int index_ = 0;
  bool doAni_ = false;  // a page is moving
};

}  // namespace citywalk
