#pragma once
#include <optional>
#include <random>
#include <set>

#include "backend/files.hpp"
#include "backend/query.hpp"
#include "backend/store.hpp"
#include "host/base/clock.hpp"

namespace citywalk::backend {

// A request to one of the two APIs, without the connection that it came on.
struct Question {
  citywalk::backend::Target Target;
  bool OldApi = false;
  std::string Token;   // for this API
  std::string Scenic;  // the area that the app is in
  std::string Body;
};

// Answers what the app asks of the APIs, in their envelope.
class Desk {
 public:
  Desk(std::filesystem::path data, std::filesystem::path state, Files& files, const Clock& clock,
       unsigned seed);

  // Nothing when nobody knows this path.
  std::optional<json::object> Answer(const Question& question);
  int UserOf(std::string_view token, bool old_api);  // 0 when it isn't valid
  const json::value& Data(std::string_view name) { return store_.Data(name); }
  std::set<int> Online;               // users with an open WebSocket
  std::vector<std::string> Replaced;  // tokens of the channel whose account was taken over by another login

 private:
  friend class Call;
  friend class Frame;
  bool answers(const Question& question);  // whether the path belongs to the API that was asked

  Store store_;
  Files& files_;
  const Clock& clock_;
  std::mt19937 random_;
};

std::string Owner(int user);  // in the store
json::object Envelope(json::value data, bool status, int code, std::string_view message);

}  // namespace citywalk::backend
