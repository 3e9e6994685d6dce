#pragma once
#include "framework/screens/base_component.hpp"
#include "host/data/fields.hpp"

namespace citywalk {

// On the notice that the connection is lost for good: a way out of the app.
class AutoConnectFailGui : public BaseComponent {
 public:
  void Loaded() override;

 private:
  Ref<Node> okBtn;
  FIELDS(AutoConnectFailGui, BaseComponent, okBtn)
};

}  // namespace citywalk
