/*
 * Senders reach this controller by name through the command bus, and whoever observes the matching
 * notification does the actual work.
 */
#pragma once
#include "framework/controller_base.hpp"
#include "framework/event_records.hpp"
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
