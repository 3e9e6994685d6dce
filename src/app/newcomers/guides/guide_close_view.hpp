#pragma once
#include "ui/scrolling/sheet_panel.hpp"

namespace citywalk {

// Asks whoever ends a guide half-way whether they mean it. The guide waits below it.
class GuideCloseView : public SheetPanel {
 public:
  void OnCreate() override;
  Callback<> EnsureCloseOnClick;

 private:
  Ref<Node> closeBtn, continueBtn;
  FIELDS(GuideCloseView, SheetPanel, closeBtn, continueBtn)
};

}  // namespace citywalk
