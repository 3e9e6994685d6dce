#include "net/send_patiently.hpp"

#include "framework/check_network.hpp"
#include "framework/core.hpp"

namespace citywalk {
namespace {

Task<> WaitForTheVisitor(Scope& scope) {
  Core::Instance->wNetTip = true;
  if (CheckNetwork::Instance && CheckNetwork::Instance->NetErrorGui)
    CheckNetwork::Instance->NetErrorGui->ShowThis(false);
  co_await Until([] { return !Core::Instance->wNetTip; });
}

}  // namespace

Task<HttpReply> SendPatiently(Scope& scope, HttpRequest request, Patience patience) {
  int server_errors = 0;
  for (int attempt = 1;; ++attempt) {
    if (patience.Ask && Core::ReNetTip && attempt % 50 == 0) co_await WaitForTheVisitor(scope);
    HttpReply reply = co_await host().Http.Send(request);
    bool again = reply.Result == HttpReply::End::NeverSent ||
                 (reply.Result == HttpReply::End::Lost && !request.Changes);
    if (reply.Result == HttpReply::End::HttpError && reply.Status >= 500 && !request.Changes)
      again = ++server_errors <= patience.ServerErrors;
    if (!again || attempt >= Core::ReTryNetNum || !patience.Wanted()) co_return reply;
    co_await Seconds(0.03);
  }
}

}  // namespace citywalk
