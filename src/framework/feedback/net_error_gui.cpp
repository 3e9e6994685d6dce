#include "framework/feedback/net_error_gui.hpp"

#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "host/stage/node_ref.hpp"

namespace citywalk {
HOST_COMPONENT(NetErrorGui);

void NetErrorGui::OnCreate() {
  auto& refs = *Get<NodeRef>();
  auto bind = [&](const char* name, auto action) {
    if (Node* button = refs[name]) EventTriggerListener::Get(*button).OnClick.Add(this, action);
  };
  bind("OkBtn", &NetErrorGui::Retry_OnClick);
  bind("LaterBtn", &NetErrorGui::Later_OnClick);
  bind("CancleBtn", &NetErrorGui::Cancle_OnClick);
}

void NetErrorGui::ShowThis(bool retion) {
  Core::Instance->PostNotification(NotificationName::SetTouchEnableEvent, {true});
  retion_ = retion;
  showing_.Stop();
  showing_ = showLater();
}

Task<> NetErrorGui::showLater() {
  co_await Seconds(0.5);
  // Before there is a main screen, "later" would only lead back to this question.
  if (Node* later = (*Get<NodeRef>())["LaterBtn"])
    later->SetActive(GuiManager::Instance && GuiManager::Instance->GetGuiOpen("MainGui"));
  node().SetActive(true);
}

void NetErrorGui::Hide() {
  showing_.Stop();
  node().SetActive(false);
  Core::Instance->wNetTip = false;
}

void NetErrorGui::Reached() {
  Offline = false;
  Hide();
}

void NetErrorGui::OnBackKey() {
  if (Node* later = (*Get<NodeRef>())["LaterBtn"]; later && later->ActiveSelf()) Later_OnClick();
}

void NetErrorGui::Retry_OnClick() {
  Hide();
  if (!Core::ReNetTip) retion_ ? reokAction_() : okAction_();
}

void NetErrorGui::Later_OnClick() {
  Offline = true;
  Hide();
}

void NetErrorGui::Cancle_OnClick() { host().Quit(); }

}  // namespace citywalk
