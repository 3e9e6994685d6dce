#include "app/rewards/awards/cd_key_panel.hpp"

#include "app/shop/service/order_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "host/input/clipboard.hpp"

namespace citywalk {
HOST_COMPONENT(CdKeyPanel);
HOST_COMPONENT(SingleCdKey);

void SingleCdKey::InitSingleCdKey(int index, const Exchange& code) {
  bool used = code.is_use == 1;
  bg->color = index % 2 ? odd : even;
  cdKey->SetText(code.exchange_code);
  buttonText->SetText(used ? "已兑换" : "复制");
  btn02->SetActive(!used);
  btn03->SetActive(used);
  EventTriggerListener::Get(*button).OnClickCallback = [code](citywalk::Node*) {
    if (code.is_use != 0) return;
    SetClipboardText(code.exchange_code);
    TipManager::Instance->Toast("已复制到粘贴板", 1);
  };
}

// What can't be had leaves the codes that are there.
Task<> CdKeyPanel::InitCdKeyPanel(std::string orderNo) {
  constexpr size_t kRowsInView = 4;
  auto order = co_await OrderService::Instance->GetOrderDetail(orderNo);
  if (!order) co_return;
  title->SetText(fmt::format("兑换码信息({})", order->exchange.size()));
  scrollRect->SetEnabled(order->exchange.size() > kRowsInView);
  cdKeyList->Reset();
  for (int i = 0; i < std::ssize(order->exchange); ++i)
    cdKeyList->RefreshData(i, order->exchange[i], &SingleCdKey::InitSingleCdKey);
}

}  // namespace citywalk
