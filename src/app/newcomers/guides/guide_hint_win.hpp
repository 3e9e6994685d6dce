#pragma once
#include "framework/screens/base_component.hpp"

namespace citywalk {

// On the home of tours: asks newcomers whether they want to be shown around.
class GuideHintWin : public BaseComponent {
 public:
  void OnCreate() override;
  void Show() { node().SetActive(true); }
  void Hide() { node().SetActive(false); }

 private:
  void next();
  void jump();
  void startMapGuide();

  Ref<Node> guideView, hintView;  // the invitation, and one more for whoever doesn't want to
  Ref<Node> nextBtn, jumpBtn, continueBtn, ensureBtn;
  FIELDS(GuideHintWin, BaseComponent, guideView, hintView, nextBtn, jumpBtn, continueBtn, ensureBtn)
};

}  // namespace citywalk
