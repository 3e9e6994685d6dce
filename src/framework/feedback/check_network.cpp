#include "framework/feedback/check_network.hpp"

#include "framework/kernel/account.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/kernel/event_records.hpp"

namespace citywalk {
HOST_COMPONENT(CheckNetwork);

void CheckNetwork::Loaded() {
  Instance = this;
  if (!NetErrorGui) return;
  NetErrorGui->SetAction({this, &CheckNetwork::Check});
  NetErrorGui->SetReAction({this, &CheckNetwork::ReCheck});
  Core::Instance->AddObserver(NotificationName::CheckNet, {this, [this](const Args& args) {
                                                             if (args.Get<CheckNetworkEvent>(0).IsOK)
                                                               NetErrorGui->Reached();
                                                           }});
}

Task<> CheckNetwork::Check() { tell(co_await account().IsClient(), false); }

Task<> CheckNetwork::ReCheck() {
  if (Core::ReNetTip) {
    Core::Instance->wNetTip = false;
    co_return;
  }
  tell(co_await account().IsReClient(), true);
}

void CheckNetwork::tell(bool ok, bool again) {
  if (!ok && NetErrorGui) NetErrorGui->ShowThis(again);
  Core::Instance->SendCommand(CtrlName::CommonCtrl, CmdName::CheckNet, {CheckNetworkEvent{ok}});
}

}  // namespace citywalk
