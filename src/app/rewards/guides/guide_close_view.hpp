#pragma once
#include "framework/screens/base_component.hpp"
#include "host/base/event.hpp"

namespace citywalk {

// Asks whether a guide shall really end. Each opening subscribes anew: an answer forgets who asked.
class GuideCloseView : public BaseComponent {
 public:
  Event<> EnsureCloseOnClick, ContinueOnClick;
  void OnCreate() override;

 private:
  void answer(Event<>& chosen);

  Ref<citywalk::Node> closeBtn, continueBtn;
  FIELDS(GuideCloseView, BaseComponent, closeBtn, continueBtn)
};

}  // namespace citywalk
