#include "app/channel/auto_connect_fail_gui.hpp"

#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/text/general_text.hpp"
#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(AutoConnectFailGui);

void AutoConnectFailGui::Loaded() {
  EventTriggerListener::Get(*okBtn).OnClick.Add(this, [](Node*) {
    TipManager::Instance->ShowNewPop1({.message = "确定退出应用？",
                                       .title = GeneralText::PopTitle1,
                                       .ok = "退出",
                                       .okAction = {TipManager::Instance.Get(), [] { host().Quit(); }}});
  });
}

}  // namespace citywalk
