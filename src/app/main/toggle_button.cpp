#include "app/main/toggle_button.hpp"

#include "app/main/main_footer.hpp"

namespace citywalk {
HOST_COMPONENT(ToggleButton);

void ToggleButton::SetIsOn(bool on) {
  MainFooter::CurrentPanel = Type;
  _normal->SetScale(on ? 0 : 1);
  _choose->SetScale(on ? 1 : 0);
  _label->color = on ? _chooseColor : _normalColor;
  PanelParent->SetActive(on);
  isOn_ = on;
}

}  // namespace citywalk
