#include "framework/feedback/toast.hpp"

#include "host/stage/tween.hpp"
#include "host/tasks/waits.hpp"

namespace citywalk {
HOST_COMPONENT(Toast);

void Toast::OnCreate() {
  widest_ = node().Width();
  if (displayText) margins_ = node().Size() - displayText->node().Size();
  node().SetAnchoredPosition({HidePosX, node().AnchoredPosition().y});
  node().SetAlpha(0);
}

// A message during the last one's fade-out takes its place and stays its full time.
void Toast::ShowMessage(const std::string& message, float seconds) {
  hiding_.Stop();
  KillTweens(node());
  node().SetAnchoredPosition({0, node().AnchoredPosition().y});
  if (displayText) displayText->SetText(message);
  fit();
  FadeTo(node(), 1, 0.5f).SetEase(Ease::InOutSine);
  hiding_ = hideLater(seconds);
}

// As wide as its message, up to the layout's width, and as high.
void Toast::fit() {
  if (!displayText) return;
  node().SetWidth(std::min(displayText->PreferredWidth() + margins_.x, widest_));
  node().SetHeight(displayText->PreferredHeight() + margins_.y);
}

Task<> Toast::hideLater(float seconds) {
  co_await Seconds(seconds);
  HideMessage();
}

void Toast::HideMessage() {
  KillTweens(node());
  FadeTo(node(), 0, 0.5f)
      .SetEase(Ease::InOutSine)
      .OnComplete({this, [this] {
                     node().SetAnchoredPosition({HidePosX, node().AnchoredPosition().y});
                     if (displayText) displayText->SetText("");
                   }});
}

void Toast::EnableGuide(bool active) {
  if (mGuideGo) mGuideGo->SetActive(active);
}

}  // namespace citywalk
