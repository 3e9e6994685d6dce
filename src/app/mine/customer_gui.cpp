#include "app/mine/customer_gui.hpp"

#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_header.hpp"
#include "host/device/device.hpp"
#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(CustomerGui);

void CustomerGui::Init() {
  BaseGui::Init();
  AddInitTask(GuiHeader::Create(*this, "联系客服"));
  OnClick("Service", [] { TipManager::Instance->ShowPhone(); });
  for (auto [button, number] : {std::pair("Top11", "110"), {"Top12", "120"}})
    OnClick(button, [number] { host().Device.Dial(number); });
}

}  // namespace citywalk
