#pragma once
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

// Tells the pages that an order has changed.
class OrderCtrl : public ControllerBase {
 public:
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;
};

}  // namespace citywalk
