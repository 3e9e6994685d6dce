#include "framework/device/purchase_manager.hpp"

#include "framework/feedback/tip_manager.hpp"
#include "host/data/json.hpp"

namespace citywalk {
HOST_COMPONENT(PurchaseManager);

// The phone may tell of a payment that was started elsewhere.
void PurchaseManager::OnCreate() {
  for (auto [message, outcome] : {std::pair("PayResultSuccess", Outcome::Success),
                                  {"CompletePay", Outcome::Success},
                                  {"PayResultCancel", Outcome::Cancel},
                                  {"PayResultFail", Outcome::Fail}})
    host().Device.Messages.Receive("PurchaseManager", message,
                                   {this, [this, outcome](const std::string&) { end(outcome); }});
}

void PurchaseManager::WeChatPay(const WxPayOrderDto& order) { pay(ToJson(order)); }
void PurchaseManager::AliPay(const std::string& info) { pay(info); }

// The order is signed, so it never goes to the log.
Task<> PurchaseManager::pay(std::string order) {
  end((co_await host().Device.SocialApps.Pay(std::move(order))).Result);
}

void PurchaseManager::end(Outcome outcome) {
  if (outcome == Outcome::Success) return paySuccess();
  TipManager::Tell(outcome == Outcome::Cancel ? "支付取消" : "支付错误");
}

}  // namespace citywalk
