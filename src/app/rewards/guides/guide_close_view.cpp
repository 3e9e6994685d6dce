#include "app/rewards/guides/guide_close_view.hpp"

#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(GuideCloseView);

void GuideCloseView::OnCreate() {
  node().SetScale(0);
  OnTap(*this, *closeBtn, {this, [this] { answer(EnsureCloseOnClick); }});
  OnTap(*this, *continueBtn, {this, [this] { answer(ContinueOnClick); }});
}

void GuideCloseView::answer(Event<>& chosen) {
  node().SetScale(0);
  chosen();
  EnsureCloseOnClick.Clear();
  ContinueOnClick.Clear();
}

}  // namespace citywalk
