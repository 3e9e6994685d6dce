#pragma once
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/service_manager.hpp"
#include "framework/text/general_text.hpp"
#include "host/base/event.hpp"
#include "host/base/ordered_map.hpp"
#include "host/data/json.hpp"
#include "host/net/http.hpp"
#include "net/rest_result.hpp"

namespace citywalk {

using RestParameters = OrderedMap<std::string, std::string>;

struct RestOptions {
  RestParameters Parameters{};  // of the address, escaped on the way
  bool Message = true;          // a refusal is told to the visitor
  bool Cache = false;           // answered once a run
  // Without an answer the last one comes again
  bool Kept = false;              // of this area: what a town tells
  bool KeptAnywhere = false;      // of any, until something is changed under the same first word of the path
  bool New = true;                // of the new API, unless the path's own rule says otherwise
  std::optional<bool> Changes{};  // told by a GET that draws, claims or saves, and by a POST that only reads
  bool Repeats = false;   // a change that may be carried out twice: it's sent again when its answer got lost
  bool Resource = false;  // of the resource server, by a path without a leading "/"
  bool Aside = false;     // without a network it's given up soon, and the visitor isn't asked about that
  bool Once = false;      // it's asked again soon, so it isn't sent again
  // Told when a change ended without a readable answer; empty for what the visitor didn't ask for
  std::string Failed = GeneralText::NetFailTip;
};

// The one way to the server's APIs.
//
//   RestService& rest = *RestService::Instance;
//   auto mails = co_await rest.Value<std::vector<EmailDto>>("/mail/get-mail-list");
//   bool used = co_await rest.Granted("/my/set-award-use?id=3");
//
// The plain operations end with none when there was no readable answer; one that was refused is handed over
// after the toast, with `status` false. A change that failed has been told to the visitor either way, unless
// the login has ended or a parameter was wrong: the one is the channel's to tell, the other a mistake of
// ours.
class RestService : public ServiceBase {
 public:
  inline static Ref<RestService> Instance;

  template <class T>
  using Result = std::optional<RestResult<T>>;

  template <class T>
  Task<Result<T>> HttpGet(std::string url, RestOptions options = {}) {
    return ask<T, Result<T>>({"GET", std::move(url), "", std::move(options)}, std::identity());
  }
  template <class T>
  Task<Result<T>> HttpGetByKey(std::string url, std::string key, std::string value, bool message = true,
                               bool cache = false, bool isNew = true) {
    return HttpGet<T>(std::move(url), {.Parameters = {{std::move(key), std::move(value)}},
                                       .Message = message,
                                       .Cache = cache,
                                       .New = isNew});
  }
  // Keys and values in turn. Refusals are told and nothing is cached, whatever the two flags say.
  template <class T, class... V>
  Task<Result<T>> HttpGetByKeys(std::string url, bool /*message*/, bool /*cache*/, bool isNew,
                                const V&... value) {
    return HttpGet<T>(std::move(url), {.Parameters = pairs({fmt::to_string(value)...}), .New = isNew});
  }
  template <class T, class... V>
  Task<Result<T>> HttpGetByKeysCache(std::string url, bool message, bool cache, const V&... value) {
    return HttpGetByKeys<T>(std::move(url), message, cache, false, value...);
  }
  // Asks whether the server is there again, without a word to the visitor.
  template <class T>
  Task<Result<T>> HttpReContion(std::string url, RestOptions options = {}) {
    options.Message = false;
    return HttpGet<T>(std::move(url), std::move(options));
  }
  template <class T>
  Task<Result<T>> HttpPost(std::string url, std::string body = "", RestOptions options = {}) {
    return ask<T, Result<T>>({"POST", std::move(url), std::move(body), std::move(options)}, std::identity());
  }
  template <class T>
  Task<Result<T>> HttpPut(std::string url, std::string body, RestOptions options = {}) {
    return ask<T, Result<T>>({"PUT", std::move(url), std::move(body), std::move(options)}, std::identity());
  }
  template <class T>
  Task<Result<T>> HttpDelete(std::string url, std::string id, RestOptions options = {}) {
    options.Parameters["Id"] = std::move(id);
    return ask<T, Result<T>>({"DELETE", std::move(url), "", std::move(options)}, std::identity());
  }
  // The answer's data, or the fallback when there is none or the server refused.
  template <class T>
  Task<T> Value(std::string url, RestOptions options = {}, T fallback = {}) {
    return ask<T, T>({"GET", std::move(url), "", std::move(options)}, [fallback](Result<T> result) {
      return result && result->status && result->data ? std::move(*result->data) : fallback;
    });
  }
  Task<std::optional<int>> Count(std::string url, RestOptions options = {});  // none when it couldn't be had
  // Whether the server did it: by a GET that changes something, by a POST, by a POST that answers with a
  // result.
  Task<bool> Done(std::string url, RestOptions options = {});
  Task<bool> Posted(std::string url, std::string body, RestOptions options = {});
  Task<bool> Granted(std::string url, std::string body = "", RestOptions options = {});
  // A text from the resource server; none when it can't be had.
  Task<std::optional<std::string>> HttpGetString(std::string url, RestParameters parameters = {});
  // For a group of requests: sent once, and answered with whatever came.
  Task<HttpReply> RawHttpGet(std::string url, bool is_new = true);

  // Tokens. What was read belongs to whoever was logged in.
  const std::string& NewJwt() const { return new_jwt_; }
  void SetTokens(std::string jwt, std::string new_jwt);
  void ClearLineCache();

  // Asks, without a word to the visitor, for what a page to come will ask for. Whoever first does gets this
  // answer, if it holds something. True when it does.
  Task<bool> Ahead(std::string url, RestOptions options = {});

  const std::string& BaseUrl() const { return baseUrl_; }   // of the server that was asked last
  bool Away() const { return away_; }                       // the latest request didn't even leave the phone
  static constexpr double kAsideSeconds = 4;                // so long is the phone patient by itself
  static constexpr HttpCode rightCode = HttpCode::Success;  // any other is no answer

  Event<bool> HttpGetConnect, HttpPostConnect, HttpPutConnect;  // a request ended; true: with an answer

  // For developers: the names in a JSON object, without their values
  static void ToTabJson(std::ostream& writer, const JsonValue& jobj, int level);
  static void WriteTab(std::ostream& writer, int level);
  static bool IsList(const JsonValue& obj) { return obj.Text() == "[]"; }  // one without elements

  void Setup() override;

 private:
  struct Question {
    std::string Method, Url, Body;
    RestOptions Options;
    bool Changes() const { return Options.Changes.value_or(Method != "GET"); }
  };
  struct Answer {
    std::string Text;  // in its envelope
    bool Granted, HoldsSomething;
  };
  struct Known {
    std::string Text, Topic;
    bool Cached, Lasts;  // it isn't asked for again; it stays whatever is changed
  };
  struct Early {
    Task<std::optional<Answer>> Coming;
    double Asked;
    bool Fresh() const { return host().Clock.Now() - Asked < 30; }
  };
  using Wanted = std::function<bool()>;  // somebody still waits for the answer

  template <class T, class R, class Finish>
  Task<R> ask(Question question, Finish finish) {
    TaskSource<R> answer;
    work<T>(answer, std::move(question), std::move(finish));
    return answer.Get();
  }
  template <class T, class R, class Finish>
  Task<> work(TaskSource<R> answer, Question question, Finish finish) {
    bool message = question.Options.Message;
    std::string failed = question.Changes() || question.Method != "GET" ? question.Options.Failed : "";
    auto text = co_await action(std::move(question), [answer] { return answer.Wanted(); });
    Result<T> result;
    if (text) result = FromJson<RestResult<T>>(*text);
    bool answered = result && (!result->status || result->data || std::is_same_v<T, JsonValue>);
    if (result && message && !result->status) showFailMessage(result->code, result->message);
    if (!answered && !failed.empty() && answer.Wanted()) TipManager::Tell(failed);
    answer.Finish(finish(std::move(result)));
  }
  Task<std::optional<std::string>> action(Question question, Wanted wanted);
  Task<std::optional<Answer>> send(Question question, std::string address, Wanted wanted);
  std::string addressOf(const Question& question);
  std::string keyOf(const Question& question, const std::string& address) const;
  void remember(const std::string& key, Known known);
  void forget(std::function<bool(const std::string& key, const Known&)> outdated);
  void changed(const std::string& topic);
  Task<> getString(TaskSource<std::optional<std::string>> answer, std::string address);
  std::vector<std::pair<std::string, std::string>> headers(bool is_new) const;
  static RestParameters pairs(std::vector<std::string> value);
  static bool useNewApi(const Question& question);
  static void showFailMessage(int code, const std::string& message);
  void tell(const std::string& method, bool answered);

  std::string jwt_, new_jwt_, baseUrl_;
  bool away_ = false;
  OrderedMap<std::string, Known> known_;  // what was read, the oldest first
  std::map<std::string, int> changes_;    // by topic
  std::map<std::string, Early> early_;
};

std::string WithQuery(std::string url, const RestParameters& parameters);  // escaped

inline RestService& Rest() { return *RestService::Instance; }

}  // namespace citywalk
