#include "host/base/files.hpp"
#include "host/device/device.hpp"
#include "host/host.hpp"

namespace citywalk {
namespace {

SocialApps::Reply ReplyFor(Outcome outcome) {
  return {.Result = outcome, .Error = outcome == Outcome::Fail ? "the answer was set to fail" : ""};
}

const char* NameOf(SocialApps::App app) {
  switch (app) {
    case SocialApps::App::SinaWeibo:
      return "微博";
    case SocialApps::App::QZone:
      return "QQ 空间";
    case SocialApps::App::WeChat:
      return "微信";
    case SocialApps::App::WeChatMoments:
      return "朋友圈";
    case SocialApps::App::QQ:
      return "QQ";
  }
  return "";
}

}  // namespace

Task<SocialApps::Reply> SocialApps::Login(App app) {
  co_await NextFrame();
  Reply reply = ReplyFor(answers_.Login);
  if (reply.Result == Outcome::Success) {
    reply.OpenId = answers_.OpenId;
    reply.AccessToken = "token-of-" + answers_.OpenId;
  }
  co_return reply;
}

Task<SocialApps::Reply> SocialApps::Share(App app, std::string text) {
  co_await NextFrame();
  Reply reply = ReplyFor(answers_.Share);
  if (reply.Result == Outcome::Success) host().Device.onNotice("已分享到" + std::string(NameOf(app)));
  if (reply.Result == Outcome::Success && !host().DataFolder.empty())
    WriteFile(host().DataFolder / "shared.txt", text);
  co_return reply;
}

Task<SocialApps::Reply> SocialApps::Pay(std::string order) {
  co_await NextFrame();
  co_return ReplyFor(answers_.Payment);
}

}  // namespace citywalk
