#pragma once
#include <boost/json.hpp>

#include "../folder.hpp"
#include "../host/fixture.hpp"
#include "backend/backend.hpp"
#include "host/base/files.hpp"
#include "host/net/http.hpp"

namespace citywalk {

// The app's clients and the back end in one process, frame by frame as in a journey.
class BackendTest : public HostTest {
 protected:
  BackendTest() {
    Stage.Arrivals.StandStill = true;
    Stage.Clock.SetDate(std::chrono::sys_days(std::chrono::year(2026) / 5 / 1));  // the sample's gifts end
    Start();
  }
  void Start(std::filesystem::path data = "backend/data", std::vector<std::filesystem::path> files = {}) {
    files.insert(files.begin(), Folder / "files");
    Server.reset();
    Server = std::make_unique<Backend>(
        BackendOptions{.Data = std::move(data), .State = Folder / "state", .Files = std::move(files)},
        Stage.Clock);
    Stage.Arrivals.Serve(*Server);
  }
  // A copy of the sample's data, for a test to change.
  std::filesystem::path OwnTown() {
    auto town = Folder / "data";
    std::filesystem::copy("backend/data", town, std::filesystem::copy_options::recursive);
    return town;
  }
  std::string Url(const std::string& path) const { return Server->Url() + path; }
  void AddFile(const std::string& name, std::string_view content) {
    auto file = Folder / "files" / name;
    std::filesystem::create_directories(file.parent_path());
    WriteFile(file, content);
  }

  // Waits for the reply; `Took` is the number of frames.
  HttpReply Ask(HttpRequest request) {
    if (request.Address.starts_with('/')) request.Address = Url(request.Address);
    auto reply = Stage.Http.Send(std::move(request));
    for (Took = 0; reply.Running() && Took < 10000; ++Took) Frames();
    EXPECT_TRUE(reply.Done());
    return reply.Done() ? reply.Value() : HttpReply();
  }
  HttpReply Ask(const std::string& path) { return Ask(HttpRequest{.Address = path}); }
  HttpReply Post(const std::string& path, std::string body = "") {
    return Ask({.Method = "POST", .Address = path, .Headers = Headers(path), .Body = std::move(body)});
  }

  // The `data` of an answer, or its message when it was refused. Asks as the user who logged in.
  std::string Data(const std::string& path, const std::string& body = "") {
    auto reply = body.empty() ? Ask({.Address = path, .Headers = Headers(path)}) : Post(path, body);
    auto envelope = boost::json::parse(reply.Body).as_object();
    return envelope["status"] == true ? serialize(envelope["data"]) : envelope["message"].as_string().c_str();
  }
  // By a telephone number, or else by one key, as the sample's own visitor.
  void LogIn(const std::string& mobile) {
    Token = TokenFrom("/sms/login", mobile);
    TokenOfOldApi = TokenFrom("/api/sms/login", mobile);
  }
  std::string TokenFrom(const char* login, const std::string& mobile) {
    auto reply = boost::json::parse(
        Data(login, R"({"verify_code": "123456", "source": 2, "mobile": ")" + mobile + "\"}"));
    return reply.at("access_token").as_string().c_str();
  }
  std::vector<std::pair<std::string, std::string>> Headers(std::string_view path = "") const {
    const std::string& token = path.starts_with("/api/") ? TokenOfOldApi : Token;
    if (token.empty()) return {};
    return {{"Authorization", "Bearer " + token}};
  }

  TestFolder Folder;
  std::unique_ptr<Backend> Server;
  std::string Token, TokenOfOldApi;
  int Took = 0;
};

}  // namespace citywalk
