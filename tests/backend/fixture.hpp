#pragma once
#include <boost/json.hpp>

#include "../folder.hpp"
#include "../host/fixture.hpp"
#include "backend/backend.hpp"
#include "host/files.hpp"
#include "host/http.hpp"

namespace citywalk {

// The app's clients and the back end in one process, frame by frame as in a journey.
class BackendTest : public HostTest {
 protected:
  BackendTest() {
    Stage.Arrivals.StandStill = true;
    Start();
  }
  void Start() {
    Server.reset();
    Server = std::make_unique<Backend>(
        BackendOptions{.Data = SAMPLE_DATA, .State = Folder / "state", .Files = {Folder / "files"}}, Stage.Clock);
    Stage.Arrivals.Serve(*Server);
  }
  std::string Url(const std::string& path) const { return "http://" + Server->Authority() + path; }

  // The reply and the frames that it took.
  struct Answer {
    HttpReply Reply;
    int Frames = 0;
    boost::json::object Envelope() const { return boost::json::parse(Reply.Body).as_object(); }
  };
  Answer Ask(HttpRequest request) {
    if (request.Address.starts_with('/')) request.Address = Url(request.Address);
    Answer answer;
    bool done = false;
    auto wait = [](Task<HttpReply> reply, Answer& answer, bool& done) -> Task<> {
      answer.Reply = co_await std::move(reply);
      done = true;
    };
    wait(Stage.Http.Send(std::move(request)), answer, done);
    while (!done && ++answer.Frames < 10000) Frames();
    EXPECT_TRUE(done);
    return answer;
  }
  Answer Ask(const std::string& path) { return Ask(HttpRequest{.Address = path}); }

  TestFolder Folder;
  std::unique_ptr<Backend> Server;
};

}  // namespace citywalk
