/*
 * Repeats one HTTP request, with a short wait in between, until it succeeds, is refused or has
 * used up its attempts. The last reply is returned in every case, so callers must check it.
 */
#include "assets/patient_get.hpp"

#include "framework/check_network.hpp"
#include "framework/core.hpp"

namespace citywalk {
namespace {

void AskAboutNetwork() {
  if (!CheckNetwork::Instance || !CheckNetwork::Instance->NetErrorGui) return;
  Core::Instance->wNetTip = true;
  CheckNetwork::Instance->NetErrorGui->ShowThis(false);
}

}  // namespace

Task<HttpReply> GetPatiently(Scope& scope, HttpRequest request, bool ask) {
  HttpReply reply;
  int server_failures = 0;
  for (int attempt = 1; attempt <= Core::ReTryNetNum; ++attempt) {
    if (ask && Core::ReNetTip && attempt % 50 == 0) {
      AskAboutNetwork();
      co_await Until([] { return !Core::Instance || !Core::Instance->wNetTip; });
    }
    reply = co_await host().Http.Send(request);
    // The counter rises only for a status of 500 or more: the first two such replies lead to
    // another try, the third counts as refused.
    bool refused = reply.Result == HttpReply::End::HttpError && (reply.Status < 500 || ++server_failures > 2);
    if (reply.Ok() || refused) break;
    co_await Seconds(0.03);
  }
  co_return reply;
}

}  // namespace citywalk
