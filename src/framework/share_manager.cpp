/*
 * Hands shares and logins to the social apps and turns each reply into one of the manager's events
 * or callbacks. A share can be reported by the awaited call or by a message from the phone's own
 * sheet; both raise the same events.
 */
#include "framework/share_manager.hpp"

#include "framework/debugger.hpp"

namespace citywalk {
HOST_COMPONENT(ShareManager);

// The phone's own share sheet reports by these names.
void ShareManager::OnCreate() {
  NativeMessages& phone = host().Device.Messages;
  phone.Receive("ShareManager", "WXShareResultSuccess",
                {this, [this](const std::string&) { ShareSuccess(); }});
  phone.Receive("ShareManager", "WXShareResultFail", {this, [this](const std::string&) { ShareFail(); }});
  phone.Receive("ShareManager", "WXShareResultCancel", {this, [this](const std::string&) { ShareCancel(); }});
}

Task<> ShareManager::share(App type, std::string content) {
  auto reply = co_await host().Device.SocialApps.Share(type, std::move(content));
  if (reply.Result == Outcome::Success) co_return ShareSuccess();
  if (reply.Result == Outcome::Cancel) co_return ShareCancel();
  // Whatever is neither success nor cancel counts as a failure.
  Debugger::LogWarning("sharing failed: {}", reply.Error);
  ShareFail();
}

// Id and token log a user in, so they never go to the log.
Task<> ShareManager::authorize(App platformType) {
  auto reply = co_await host().Device.SocialApps.Login(platformType);
  if (reply.Result == Outcome::Cancel) co_return LoginCancel(reply.Error);
  if (reply.Result == Outcome::Fail) {
    Debugger::LogWarning("the social login failed: {}", reply.Error);
    co_return LoginFail(reply.Error);
  }
  // Set before the callback, so that a subscriber asking for platformType() gets this login's app.
  // A failed or cancelled login leaves the former value.
  platformType_ = static_cast<int>(platformType);
  LoginSuccess(reply.OpenId, reply.AccessToken);
}

}  // namespace citywalk
