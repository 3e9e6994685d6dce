#pragma once
#include "framework/screens/base_component.hpp"

namespace citywalk {

// On a label that shows a phone number: a tap offers to dial it.
class AdvancePhoneHelper : public BaseComponent {
 public:
  void OnStart() override;
};

}  // namespace citywalk
