#pragma once
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

// Tells the screens of new counters and of changed settings.
class MineCtrl : public ControllerBase {
 public:
  void OnCreate() override;
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;

 private:
  Task<> updateOrderSum();
  void updateSetting(const Args& args);
};

}  // namespace citywalk
