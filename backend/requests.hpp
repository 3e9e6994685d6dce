#pragma once
#include <functional>
#include <initializer_list>
#include <type_traits>

#include "backend/desk.hpp"

// How a request gets its answer.
//
// One that only reads needs no code: "/index/service-tel" is answered with data/index/service-tel.json. Of a
// list the app gets the records that match its parameters, and the page that it asks for.
//
// The others stand in the table of their topic, in topics/:
//
//   const Requests mail{
//       {"/mail/get-mail-info",
//        [](Call& call) {
//          auto& mail = Find(call.Mine("mails"), "id", call["id"]);
//          mail["is_read"] = true;
//          return mail;
//        }},
//   };
namespace citywalk::backend {

// Thrown by an answer: the app gets `status` false with this message, and nothing has changed.
struct Refused {
  std::string Message;
  int Code = 400;
};
constexpr int kWrongParameter = 10400, kNotLoggedIn = 10401;  // the app shows no toast for these

// One request and all that its answer can be made of.
class Call {
 public:
  // What the app sent, in the address or as a field of the body
  const std::string& operator[](std::string_view name) const;  // empty when missing
  bool Has(std::string_view name) const { return !(*this)[name].empty(); }
  int Number(std::string_view name) const;  // refuses what is none
  json::object Sent() const;                // the body as a whole
  bool OldApi() const { return question_.OldApi; }

  // Files of data/, named without ".json"
  const json::value& Data(std::string_view name);  // the same for all, never changed
  bool HasData(std::string_view name) const;
  json::value& Mine(std::string_view name);  // the user's own copy, which is kept; refuses visitors
  json::value& Ours(std::string_view name);  // one copy for all users, which is kept

  // Of a list the records that have the parameters' values, and the page that `page` and `limit` ask for, or
  // `start_index` and `get_count`
  json::array Matching(const json::value& list) const;
  json::array Page(const json::value& list) const;

  // Who asks
  int User() const { return user_; }  // 0 for a visitor
  std::string LogIn(int user);        // the token for the API that was asked
  void LogOut();
  void DeleteUser();

  // What the app's camera shall see; empty when there is no such picture
  const std::string& ViewCode(const json::value& picture);
  int Random(int below);
  std::string Date(int days_from_now = 0) const;  // "2024-05-01 10:20:30"

  std::string Message = "success";  // goes with the answer

 private:
  friend class Desk;
  friend class Frame;
  Call(Desk& desk, const Question& question);
  Desk& desk_;
  const Question& question_;
  std::map<std::string, std::string, std::less<>> parameters_;
  int user_;
};

// A topic's table. An answer function returns the reply's `data`, or nothing.
struct Request {
  template <class F>
  Request(const char* path, F answer) : Path(path) {
    if constexpr (std::is_void_v<std::invoke_result_t<F, Call&>>)
      Answer = [answer](Call& call) { return answer(call), json::value(); };
    else
      Answer = [answer](Call& call) { return json::value(answer(call)); };
  }
  const char* Path;
  std::function<json::value(Call&)> Answer;
};
struct Requests {
  Requests(std::initializer_list<Request> requests);
  static const Request* Find(std::string_view path);
};

// Ready-made answers: the user's own copy of a file, or the one record of a file whose `key` has the value of
// the parameter (of the same name unless given).
std::function<json::value(Call&)> MineOf(const char* file);
std::function<json::value(Call&)> OneOf(const char* file, const char* key, const char* parameter = nullptr);
std::function<json::value(Call&)> OneOfMine(const char* file, const char* key);

// Numbers and texts compare as texts. When there is none, Find refuses and FindIfThere is null.
std::string Text(const json::value& value);
inline int Number(const json::value& value) { return value.to_number<int>(); }
inline bool Is(const json::object& entry, std::string_view field) {
  auto* value = entry.if_contains(field);
  return value && (*value == true || *value == 1);
}
const json::object* FindIfThere(const json::value& list, std::string_view key, std::string_view value);
const json::object& Find(const json::value& list, std::string_view key, std::string_view value);
json::object& Find(json::value& list, std::string_view key, std::string_view value);
int NextId(const json::value& list);  // for one more record
template <class Condition>
void RemoveIf(json::array& list, Condition condition) {
  list.erase(std::remove_if(list.begin(), list.end(), condition), list.end());
}
inline json::object Result(json::value value) { return {{"result", std::move(value)}}; }

}  // namespace citywalk::backend
