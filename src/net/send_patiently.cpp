#include "net/send_patiently.hpp"

#include "framework/feedback/check_network.hpp"
#include "framework/kernel/core.hpp"

namespace citywalk {
namespace {

// When the visitor is asked: before every 50th attempt, or sooner when each of them takes long.
constexpr int kAttempts = 50;
constexpr double kSeconds = 15;

// A request that waits for the dialog's button. With the last one that is given up the dialog goes.
struct Question {
  explicit Question(NetErrorGui& dialog) : Dialog(&dialog) {
    ++open;
    Core::Instance->wNetTip = true;
    dialog.ShowThis(false);
  }
  Question(const Question&) = delete;
  ~Question() {
    if (--open == 0 && !Answered()) Dialog->Hide();
  }
  bool Answered() const { return !Dialog || !Core::Instance || !Core::Instance->wNetTip; }

  Ref<NetErrorGui> Dialog;
  inline static int open = 0;
};

// Between two scenes there is no dialog, so the request just goes on.
Task<> AskVisitor(Scope& scope, std::function<bool()> wanted) {
  if (!CheckNetwork::Instance || !CheckNetwork::Instance->NetErrorGui) co_return;
  Question question(*CheckNetwork::Instance->NetErrorGui);
  co_await Until([&] { return question.Answered() || !wanted(); });
}

}  // namespace

Task<HttpReply> SendPatiently(Scope& scope, HttpRequest request, Patience patience) {
  using End = HttpReply::End;
  int server_errors = 0, losses = 0, silences = 0;
  double asked = host().Clock.Now();
  for (int attempt = 1;; ++attempt) {
    HttpReply reply = co_await host().Http.Send(request);
    bool unreachable = reply.Result == End::NeverSent, again = unreachable;
    if (reply.Result == End::Lost) again = !request.Changes && ++losses <= patience.Losses;
    if (reply.Result == End::Silent) again = !request.Changes && ++silences <= patience.Silences;
    if (reply.Result == End::HttpError && reply.Status >= 500)
      again = !request.Changes && ++server_errors <= patience.ServerErrors;
    if (!again || attempt >= Core::ReTryNetNum || !patience.Wanted()) co_return reply;
    co_await Seconds(0.03);

    bool long_away = unreachable && host().Clock.Now() - asked >= kSeconds;
    if (!patience.Ask || !Core::ReNetTip || !(long_away || (attempt + 1) % kAttempts == 0)) continue;
    co_await AskVisitor(scope, patience.Wanted);
    asked = host().Clock.Now();
    if (!patience.Wanted()) co_return reply;
  }
}

}  // namespace citywalk
