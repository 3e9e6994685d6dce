#pragma once
#include "framework/base_gui.hpp"

namespace citywalk {

// Two numbers for an emergency.
class CustomerGui : public BaseGui {
 public:
  void Init() override;
};

}  // namespace citywalk
