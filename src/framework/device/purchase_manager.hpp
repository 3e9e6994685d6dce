#pragma once
#include "framework/kernel/base_manager.hpp"
#include "host/device/device.hpp"
#include "records/goods.hpp"

namespace citywalk {

// Hands prepared orders to the payment apps and hears how they ended. Whether an order is paid is for the
// server to say.
class PurchaseManager : public BaseManager<PurchaseManager> {
 public:
  void WeChatPay(const WxPayOrderDto& order);
  void AliPay(const std::string& info);  // as the server signed it

  Event<> paySuccess;

  void OnCreate() override;

 private:
  Task<> pay(std::string order);
  void end(Outcome outcome);
};
using AndroidPurchaseManager = PurchaseManager;

}  // namespace citywalk
