#pragma once
#include "framework/controller_base.hpp"

namespace citywalk {

// Hands app-wide commands on as notifications.
class CommonCtrl : public ControllerBase {
 public:
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;
};

}  // namespace citywalk
