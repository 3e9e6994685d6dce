#pragma once
#include "framework/screens/base_gui.hpp"

namespace citywalk {

// Whom to call: our service, and two numbers for an emergency.
class CustomerGui : public BaseGui {
 public:
  void Init() override;
};

}  // namespace citywalk
