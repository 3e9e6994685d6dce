#pragma once
#include "app/guide/arrival/arrival_panel.hpp"

namespace citywalk {

// A mission: a page with one button that leads on.
class MassionPopup : public ArrivalPanel {
 public:
  void OnCreate() override;

 private:
  void show(Scope& opening) override;
  void goOn();

  Ref<Node> massionBtn;
  FIELDS(MassionPopup, ArrivalPanel, massionBtn)
};

}  // namespace citywalk
