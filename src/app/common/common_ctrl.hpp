#pragma once
#include "framework/kernel/controller_base.hpp"
#include "framework/kernel/event_records.hpp"
#include "records/goods.hpp"

namespace citywalk {

// Hands app-wide commands on as notifications.
class CommonCtrl : public ControllerBase {
 public:
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;

 private:
  void showPurchase(PayType bought);
  Task<> updateScenicses(UpdateScenicsesEvent wanted);
};

}  // namespace citywalk
