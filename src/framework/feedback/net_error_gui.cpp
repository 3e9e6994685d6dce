#include "framework/feedback/net_error_gui.hpp"

#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "host/stage/node_ref.hpp"

namespace citywalk {
HOST_COMPONENT(NetErrorGui);

void NetErrorGui::OnCreate() {
  auto& refs = *Get<NodeRef>();
  if (Node* button = refs["OkBtn"])
    EventTriggerListener::Get(*button).OnClick.Add(this, &NetErrorGui::Retry_OnClick);
  if (Node* button = refs["CancleBtn"])
    EventTriggerListener::Get(*button).OnClick.Add(this, &NetErrorGui::Cancle_OnClick);
}

void NetErrorGui::ShowThis(bool retion) {
  Core::Instance->PostNotification(NotificationName::SetTouchEnableEvent, {true});
  retion_ = retion;
  showing_.Stop();
  showing_ = showLater();
}

Task<> NetErrorGui::showLater() {
  co_await Seconds(0.5);
  node().SetActive(true);
}

void NetErrorGui::Hide() {
  showing_.Stop();
  node().SetActive(false);
  Core::Instance->wNetTip = false;
}

void NetErrorGui::Retry_OnClick() {
  Hide();
  if (!Core::ReNetTip) retion_ ? reokAction() : okAction();
}

void NetErrorGui::Cancle_OnClick() { host().Quit(); }

}  // namespace citywalk
