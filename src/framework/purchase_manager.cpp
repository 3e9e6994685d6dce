#include "framework/purchase_manager.hpp"

#include "framework/tip_manager.hpp"
#include "host/device.hpp"

namespace citywalk {
HOST_COMPONENT(PurchaseManager);

void PurchaseManager::OnCreate() {
  auto receive = [this](const char* message, auto act) {
    host().Device.Messages.Receive("PurchaseManager", message, {this, [act](const std::string&) { act(); }});
  };
  for (const char* paid : {"PayResultSuccess", "CompletePay"}) receive(paid, [this] { paySuccess(); });
  receive("PayResultCancel", [] { TipManager::Instance->Toast("支付取消"); });
  receive("PayResultFail", [] { TipManager::Instance->Toast("支付错误"); });
}

}  // namespace citywalk
