#include "app/newcomers/guides/guide_close_view.hpp"

#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(GuideCloseView);

void GuideCloseView::OnCreate() {
  SheetPanel::OnCreate();
  OnTap(*this, *continueBtn, {this, &GuideCloseView::Close});
  OnTap(*this, *closeBtn,
        {this,
         [this] {
           Close();
           EnsureCloseOnClick();
         }},
        "exit");
}

}  // namespace citywalk
