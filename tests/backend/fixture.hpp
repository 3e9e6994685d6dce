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
  std::string Url(const std::string& path) const { return Server->Url() + path; }
  void AddFile(const std::string& name, std::string_view content) {
    auto file = Folder / "files" / name;
    std::filesystem::create_directories(file.parent_path());
    WriteFile(file, content);
  }

  // Waits for the reply; `Took` is the number of frames.
  HttpReply Ask(HttpRequest request) {
    if (request.Address.starts_with('/')) request.Address = Url(request.Address);
    HttpReply reply;
    bool done = false;
    auto wait = [](Task<HttpReply> task, HttpReply& to, bool& done) -> Task<> {
      to = co_await std::move(task);
      done = true;
    };
    wait(Stage.Http.Send(std::move(request)), reply, done);
    for (Took = 0; !done && Took < 10000; ++Took) Frames();
    EXPECT_TRUE(done);
    return reply;
  }
  HttpReply Ask(const std::string& path) { return Ask(HttpRequest{.Address = path}); }
  HttpReply Post(const std::string& path, std::string body = "") {
    return Ask({.Method = "POST", .Address = path, .Headers = Headers(), .Body = std::move(body)});
  }

  // The `data` of an answer, or its message when it was refused. Asks as the user who logged in.
  std::string Data(const std::string& path, const std::string& body = "") {
    auto reply = body.empty() ? Ask({.Address = path, .Headers = Headers()}) : Post(path, body);
    auto envelope = boost::json::parse(reply.Body).as_object();
    return envelope["status"] == true ? serialize(envelope["data"]) : envelope["message"].as_string().c_str();
  }
  void LogIn(const std::string& mobile) {
    auto reply = boost::json::parse(Data("/sms/login", R"({"source": 2, "mobile": ")" + mobile + "\"}"));
    Token = reply.at("access_token").as_string();
  }
  std::vector<std::pair<std::string, std::string>> Headers() const {
    if (Token.empty()) return {};
    return {{"Authorization", "Bearer " + Token}};
  }

  TestFolder Folder;
  std::unique_ptr<Backend> Server;
  std::string Token;
  int Took = 0;
};

}  // namespace citywalk
