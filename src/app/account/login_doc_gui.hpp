#pragma once
#include "framework/screens/base_component.hpp"
#include "host/data/fields.hpp"

namespace citywalk {

// The tick of consent under the login buttons, with links to both documents.
class LoginDocGui : public BaseComponent {
 public:
  void Loaded() override;

 private:
  void show();

  Ref<Node> tick;
  FIELDS(LoginDocGui, BaseComponent, tick)
};

}  // namespace citywalk
