#pragma once
#include "framework/kernel/event_records.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A tab of the main screen's footer.
class ToggleButton : public Component {
 public:
  FooterPanelType Type = FooterPanelType::Main;
  Ref<Node> PanelParent;  // holds the tab's page; shown while the tab is on
  Ref<BaseGui> Panel;     // none before the first use, for the map and for the home page

  bool IsOn() const { return isOn_; }
  void SetIsOn(bool on);

 private:
  Ref<Node> _normal, _choose;
  Color _normalColor, _chooseColor;
  Ref<Label> _label;
  FIELDS(ToggleButton, Component, Type, PanelParent, _normal, _choose, _normalColor, _chooseColor, _label)
  bool isOn_ = false;
};

}  // namespace citywalk
