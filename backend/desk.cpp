#include "backend/desk.hpp"

#include <charconv>

#include "backend/requests.hpp"

namespace citywalk::backend {

namespace {

// The data lack something, or have it in another form.
bool IsOfJson(const std::exception& error) {
  return dynamic_cast<const std::logic_error*>(&error) ||
         dynamic_cast<const boost::system::system_error*>(&error);
}

}  // namespace

std::string Owner(int user) { return "users/" + std::to_string(user); }

json::object Envelope(json::value data, bool status, int code, std::string_view message) {
  return {{"data", std::move(data)}, {"status", status}, {"code", code}, {"message", message}};
}

Desk::Desk(std::filesystem::path data, std::filesystem::path state, Files& files, const Clock& clock,
           unsigned seed)
    : store_(std::move(data), std::move(state)), files_(files), clock_(clock), random_(seed) {}

std::optional<json::object> Desk::Answer(const Question& question) {
  const Request* request = Requests::Find(question.Target.Path);
  std::string file = question.Target.Path.substr(1);
  if (std::string wished = "answers/" + file;
      store_.Has(wished)) {  // whoever tries something out writes it there
    request = nullptr;
    file = wished;
  }
  if (!request && !store_.Has(file)) return std::nullopt;
  if (!answers(question))
    return Envelope(nullptr, false, 404,
                    fmt::format("{}接口没有 {}", question.OldApi ? "旧" : "新", question.Target.Path));
  store_.Read.clear();
  try {
    Call call(*this, question);
    json::value data = request ? request->Answer(call) : call.Data(file);
    if (!request && data.is_array()) data = call.Page(call.Matching(data));
    store_.Keep();
    return Envelope(std::move(data), true, 200, call.Message);
  } catch (const Refused& refused) {
    store_.Undo();
    return Envelope(nullptr, false, refused.Code, refused.Message);
  } catch (const std::exception& error) {
    store_.Undo();
    if (!IsOfJson(error)) throw;
    throw std::runtime_error(fmt::format("{} ({})", store_.Slip(), error.what()));
  }
}

// The two APIs are apart, as the real ones are.
bool Desk::answers(const Question& question) {
  constexpr std::string_view kOldApi = "old-api";
  std::string path = question.Target.Path;
  if (path.ends_with("/login") || !store_.Has(kOldApi)) return true;
  path += '?';  // with which a whole path is listed that others begin like
  auto begins = [&](const json::value& with) { return path.starts_with(with.as_string()); };
  return std::ranges::any_of(store_.Data(kOldApi).as_array(), begins) == question.OldApi;
}

// A token is the user's number, a hyphen and a secret.
int Desk::UserOf(std::string_view token, bool old_api) {
  int user = 0;
  auto end = std::from_chars(token.data(), token.data() + token.size(), user).ptr;
  if (user <= 0 || end == token.data() + token.size()) return 0;
  auto& tokens = store_.Copy(Owner(user), "tokens").as_object();
  auto* valid = tokens.if_contains(old_api ? "old" : "new");
  return valid && *valid == json::value(token) ? user : 0;
}

}  // namespace citywalk::backend
