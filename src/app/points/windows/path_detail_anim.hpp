#pragma once
#include "host/controls/toggle.hpp"
#include "host/stage/tween.hpp"

namespace citywalk {

// An introduction that slides out below its bar, whose arrow turns with it. Whoever comes back finds it
// closed.
class PathDetailAnim : public Component {
 public:
  void ShowIntroduction();
  void HideIntroduction();

  void OnCreate() override;
  void OnDisable() override;

  float IntroductionAnimDuration = 0.8f;
  Ref<Node> arrow, introduction;
  Ref<Toggle> introductionBtn;
  FIELDS(PathDetailAnim, Component, IntroductionAnimDuration, arrow, introduction, introductionBtn)

 private:
  Tween slide(float y, float arrowAngle);
};

}  // namespace citywalk
