#include "framework/toast.hpp"

#include "host/tween.hpp"
#include "host/waits.hpp"

namespace citywalk {
HOST_COMPONENT(Toast);

void Toast::OnCreate() {
  node().SetAnchoredPosition({HidePosX, node().AnchoredPosition().y});
  node().SetAlpha(0);
}

// A message during the last one's fade-out takes its place and stays its full time.
void Toast::ShowMessage(const std::string& message, float seconds) {
  hiding_.Stop();
  KillTweens(node());
  node().SetAnchoredPosition({0, node().AnchoredPosition().y});
  if (displayText) displayText->SetText(message);
  FadeTo(node(), 1, 0.5f).SetEase(Ease::InOutSine);
  hiding_ = hideLater(seconds);
}

Task<> Toast::hideLater(float seconds) {
  co_await Seconds(seconds);
  HideMessage();
}

void Toast::HideMessage() {
  KillTweens(node());
  FadeTo(node(), 0, 0.5f).SetEase(Ease::InOutSine).OnComplete({this, [this] {
    node().SetAnchoredPosition({HidePosX, node().AnchoredPosition().y});
    if (displayText) displayText->SetText("");
  }});
}

void Toast::EnableGuide(bool active) {
  if (mGuideGo) mGuideGo->SetActive(active);
}

}  // namespace citywalk
