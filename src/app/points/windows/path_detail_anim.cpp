#include "app/points/windows/path_detail_anim.hpp"

namespace citywalk {
HOST_COMPONENT(PathDetailAnim);

namespace {

constexpr float kOpen = -376, kClosed = 140;  // where it stands below the bar's middle, or behind the bar

}  // namespace

void PathDetailAnim::OnCreate() {
  introductionBtn->onValueChanged.Add(this,
                                      [this](bool on) { on ? ShowIntroduction() : HideIntroduction(); });
}

void PathDetailAnim::ShowIntroduction() {
  introduction->SetActive(true);
  slide(kOpen, -179);
}

void PathDetailAnim::HideIntroduction() {
  slide(kClosed, 0).OnComplete({this, [this] { introduction->SetActive(false); }});
}

// From where it is, perhaps on its way back.
Tween PathDetailAnim::slide(float y, float arrowAngle) {
  KillTweens(*arrow);
  TurnTo(*arrow, arrowAngle, 0.3f);
  KillTweens(*introduction);
  return AnchorYTo(*introduction, y, IntroductionAnimDuration).SetEase(Ease::OutCubic);
}

void PathDetailAnim::OnDisable() {
  for (auto& part : {arrow, introduction}) KillTweens(*part);
  introduction->SetAnchoredPosition({introduction->AnchoredPosition().x, kClosed});
  introduction->SetActive(false);
  arrow->SetRotation(0);
  introductionBtn->SetIsOnSilently(false);
}

}  // namespace citywalk
