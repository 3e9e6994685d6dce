#pragma once
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

// "MainCtrl": lets the main header take over the name of the next place whose window opens, and only that.
class MainCtrl : public ControllerBase {
 public:
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;

  bool ReadyToRefresh = false;
};

}  // namespace citywalk
