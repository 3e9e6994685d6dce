#include "app/mine/customer_gui.hpp"

#include "framework/feedback/tip_manager.hpp"
#include "host/device/device.hpp"
#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(CustomerGui);

void CustomerGui::Init() {
  BaseGui::Init();
  OnClick("Service", [] { TipManager::Instance->ShowPhone(); });
  for (auto [button, number] : {std::pair("Top11", "110"), {"Top12", "120"}})
    OnClick(button, [number] { host().Device.Dial(number); });
}

}  // namespace citywalk
