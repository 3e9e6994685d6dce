#include "framework/device/share_manager.hpp"

#include "framework/developer/debugger.hpp"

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

Task<Outcome> ShareManager::Share(App type, std::string content) {
  auto reply = co_await host().Device.SocialApps.Share(type, std::move(content));
  if (reply.Result == Outcome::Fail) Debugger::LogWarning("sharing failed: {}", reply.Error);
  co_return reply.Result;
}

Task<> ShareManager::share(App type, std::string content) {
  Outcome outcome = co_await Share(type, std::move(content));
  (outcome == Outcome::Success ? ShareSuccess : outcome == Outcome::Cancel ? ShareCancel : ShareFail)();
}

// Id and token log a user in, so they never go to the log.
Task<> ShareManager::authorize(App platformType) {
  auto reply = co_await host().Device.SocialApps.Login(platformType);
  if (reply.Result == Outcome::Cancel) co_return LoginCancel(reply.Error);
  if (reply.Result == Outcome::Fail) {
    Debugger::LogWarning("the social login failed: {}", reply.Error);
    co_return LoginFail(reply.Error);
  }
  platformType_ = static_cast<int>(platformType);
  LoginSuccess(reply.OpenId, reply.AccessToken);
}

Task<> ShareManager::tellUser(App platformType) {
  auto reply = co_await host().Device.SocialApps.Login(platformType);
  std::string told = ToJson(HashTable{{"openid", reply.OpenId}, {"msg", reply.Error}});
  if (reply.Result == Outcome::Success) co_return InfoSuccess(told);
  if (reply.Result == Outcome::Cancel) co_return InfoCancel(told);
  Debugger::LogWarning("the social app doesn't tell who the user is: {}", reply.Error);
  InfoFail(told);
}

std::string ShareManager::GetHashValue(const HashTable& ht, const std::string& htKey) {
  auto found = ht.find(htKey);
  return found == ht.end() ? "" : found->second;
}

}  // namespace citywalk
