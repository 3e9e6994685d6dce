#include "net/send_patiently.hpp"

#include "framework/feedback/check_network.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
namespace {

// When the visitor is asked: before every 50th attempt, or sooner when each of them takes long.
constexpr int kAttempts = 50;
constexpr double kSeconds = 15;
constexpr double kPause = 0.03;
constexpr double kPauseLong = 2;  // while the visitor is asked, or after a few attempts when they never are
constexpr int kFew = 5;

NetErrorGui* Dialog() { return CheckNetwork::Instance ? CheckNetwork::Instance->NetErrorGui.Get() : nullptr; }

// A request about which the visitor is asked. With the last one that is given up the dialog goes. Between two
// scenes there is no dialog, so the request just goes on.
class Question {
 public:
  Question() {
    ++open;
    if (!dialog_) return;
    Core::Instance->wNetTip = true;
    dialog_->ShowThis(false);
  }
  Question(const Question&) = delete;
  ~Question() {
    if (--open == 0 && !Answered()) dialog_->Hide();
  }
  bool Answered() const { return !dialog_ || !Core::Instance || !Core::Instance->wNetTip; }

 private:
  Ref<NetErrorGui> dialog_ = Dialog();
  inline static int open = 0;
};

// An answer broke off again and again. The main screen's pages do without a network then, as if the visitor
// had chosen to. One whose own answer always breaks off isn't filled again and again.
void GoWithout(double asked) {
  constexpr double kCalm = 300;  // far longer than all attempts at an answer take
  static double last = -kCalm;
  NetErrorGui* dialog = Dialog();
  if (!dialog || !GuiManager::Instance || !GuiManager::Instance->GetGuiOpen("MainGui")) return;
  double now = host().Clock.Now();
  if (!dialog->Offline && now >= last && now < last + kCalm) return;
  if (!std::exchange(dialog->Offline, true)) last = now;
  GuiManager::Instance->GoWithout(asked);
}

}  // namespace

// While the visitor is asked, the request is tried on: the network may come back by itself.
Task<HttpReply> SendPatiently(Scope& scope, HttpRequest request, Patience patience) {
  using End = HttpReply::End;
  int server_errors = 0, losses = 0, silences = 0;
  const double begun = host().Clock.Now();
  double asked = begun;
  auto wanted = [&] { return patience.Wanted() && host().Clock.Now() < begun + patience.Longest; };
  std::optional<Question> question;
  for (int attempt = 1;; ++attempt) {
    HttpReply reply = co_await host().Http.Send(request);
    bool unreachable = reply.Result == End::NeverSent, again = unreachable;
    if (reply.Status > 0 && reply.Result != End::Lost && Dialog()) Dialog()->Reached();
    if (reply.Result == End::Lost) again = request.MayRepeat() && ++losses <= patience.Losses;
    if (reply.Result == End::Silent) again = request.MayRepeat() && ++silences <= patience.Silences;
    if (reply.Result == End::HttpError && reply.Status >= 500)
      again = request.MayRepeat() && ++server_errors <= patience.ServerErrors;
    bool broke_off = reply.Result == End::Lost || reply.Result == End::Silent;
    if (broke_off && !again && request.MayRepeat()) GoWithout(begun);
    if (server_errors + losses + silences > 0 && unreachable) reply.Result = End::Lost;  // one did leave
    if (!again || attempt >= Core::ReTryNetNum || !wanted()) co_return reply;

    bool long_away = unreachable && host().Clock.Now() - asked >= kSeconds;
    if (!question && patience.Ask && Core::ReNetTip && (long_away || (attempt + 1) % kAttempts == 0))
      question.emplace();
    bool rests = question || (!patience.Ask && attempt >= kFew);
    co_await Until([&] { return question && (question->Answered() || !wanted()); },
                   rests ? kPauseLong : kPause);
    if (question && question->Answered()) {
      question.reset();
      asked = host().Clock.Now();
    }
    if (!wanted()) co_return reply;
    if (!unreachable || !Dialog() || !Dialog()->Offline) continue;
    if (GuiManager::Instance) GuiManager::Instance->GoWithout(begun);
    co_return reply;
  }
}

}  // namespace citywalk
