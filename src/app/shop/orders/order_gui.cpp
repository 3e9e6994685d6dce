#include "app/shop/orders/order_gui.hpp"

#include "app/shop/orders/order_item.hpp"
#include "app/shop/service/order_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(OrderGui);

namespace {
constexpr OrderType kTabs[] = {OrderType::All, OrderType::ReadyToPay, OrderType::Paid, OrderType::NonRate};
}

void OrderGui::Init() {
  BaseGui::Init();
  togglePanel->OnClick = {this, &OrderGui::showTab};
  togglePanel->Init();
  AddObserver(NotificationName::RefreshOrder, {this, [this](auto&) { GuiManager::Instance->Refresh(this); }});
}

void OrderGui::SetArgs() {
  auto tab = std::ranges::find(kTabs, args.Get<OrderType>(0));
  togglePanel->Choose(tab == std::end(kTabs) ? -1 : static_cast<int>(tab - kTabs));
}

void OrderGui::showTab(int position) {
  args = {kTabs[position]};  // filled anew, the page stays there
  auto fetch = [type = kTabs[position]](int page, int limit) {
    return OrderService::Instance->GetOrders(type, limit, page);
  };
  orders->Show(fetch, &OrderItem::SetData);
}

}  // namespace citywalk
