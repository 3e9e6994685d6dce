#include "host/net/http.hpp"

#include <sys/resource.h>

#include <csignal>

#include "../backend/fixture.hpp"
#include "listener.hpp"

namespace citywalk {
namespace {

namespace fs = std::filesystem;
using End = HttpReply::End;
using Words = std::vector<std::string>;

class HttpTest : public BackendTest {
 protected:
  // Sends without waiting; says in which frame what came.
  Task<> Note(Words& words, std::string path) {
    HttpReply reply = co_await Stage.Http.Send({.Address = Url(path)});
    words.push_back(fmt::format("{} {} {}", Stage.Clock.Frame(), path, int(reply.Result)));
  }
  std::string Read(const std::string& name) {
    return std::filesystem::exists(Folder / name) ? ReadFile(Folder / name) : "none";
  }
};

TEST_F(HttpTest, TellsEveryFaultApart) {
  struct Case {
    const char* order;
    End end;
    int status;
    std::string body;
    int frames = 1;
  };
  const std::string tel = R"("data":{"service_tel":"400-000-0000"})";
  const Case cases[] = {
      {"clear", End::Done, 200, tel},
      {"/index refuse 1", End::Done, 200, R"("status":false)"},
      {"/index error 1", End::HttpError, 500, "Internal"},
      {"/index drop 1", End::Lost, 0, ""},
      {"/index away 1", End::NeverSent, 0, ""},
      {"/index cut 1", End::Lost, 200, R"({"data":)"},
      {"/index junk 1", End::Done, 200, "<html>"},
      {"/index null 1", End::Done, 200, R"({"data":null,"status":true)"},
      {"/index empty 1", End::Done, 200, R"({"data":{},"status":true)"},
      {"/index slow 0.5 1", End::Done, 200, tel, 31},
      {"* slow 40 1", End::Silent, 0, "", 1800},  // too long: 30 s are the limit
      {"clear", End::Done, 200, tel},
  };
  for (bool reused : {false, true})  // a connection, by which libcurl may repeat the request
    for (auto& each : cases) {
      if (!reused) Start();
      Server->Faults.Order(each.order);
      auto reply = Ask("/index/service-tel");
      SCOPED_TRACE(each.order);
      EXPECT_EQ(reply.Result, each.end) << reply.Error;
      EXPECT_EQ(reply.Status, each.status);
      EXPECT_THAT(reply.Body, testing::HasSubstr(each.body));
      EXPECT_EQ(Took, each.frames);
      EXPECT_EQ(reply.Error.empty(), reply.Ok());
    }
}

TEST_F(HttpTest, WhatChangesSomethingIsNeverRepeated) {
  LogIn("device");
  ASSERT_EQ(Data("/api/place/get-like?place_id=1"),
            R"({"result":false})");  // leaves a connection to use again
  Server->Faults.Order("/api/place/set-like drop 1");
  EXPECT_EQ(Post("/api/place/set-like?place_id=1").Result, End::Lost);
  EXPECT_EQ(Data("/api/place/get-like?place_id=1"), R"({"result":true})");

  Server->Faults.Order("/api/place/set-like away 1");
  EXPECT_EQ(Post("/api/place/set-like?place_id=1").Result, End::NeverSent);
  EXPECT_EQ(Data("/api/place/get-like?place_id=1"), R"({"result":true})");
}

TEST_F(HttpTest, RepliesComeInTheOrderOfTheirStart) {
  Words words;
  Server->Faults.Order("/index/version slow 0.1");
  Scope scope;
  for (auto* path : {"/index/version", "/index/scenics", "/nothing", "/check-connect"}) Note(words, path);
  RunFor(0.2);
  EXPECT_EQ(words, (Words{"1 /index/scenics 0", "1 /nothing 1", "1 /check-connect 0", "7 /index/version 0"}));
}

TEST_F(HttpTest, DownloadsToAFileThatAppearsWhenWhole) {
  std::string content(100'000, 'x');
  AddFile("map.bin", content);
  Server->BytesPerSecond = 1'000'000;
  std::vector<double> shares;
  HttpRequest request{.Address = "/map.bin",
                      .File = Folder / "area/35/map.bin",
                      .Progress = Callback<double>([&](double share) { shares.push_back(share); })};

  Server->Faults.Order("/map.bin cut 1");
  EXPECT_EQ(Ask(request).Result, End::Lost);
  EXPECT_EQ(Folder.Names("area"), "35");
  Server->Faults.Order("/map.bin error 1");
  EXPECT_EQ(Ask(request).Result, End::HttpError);
  EXPECT_EQ(Folder.Names("area"), "35");

  WriteFile(Folder / "blocked", "no folder");
  EXPECT_EQ(Ask({.Address = "/map.bin", .File = Folder / "blocked/map.bin"}).Result, End::NotStored);

  shares.clear();
  auto reply = Ask(request);
  EXPECT_TRUE(reply.Ok()) << reply.Error;
  EXPECT_EQ(reply.Size, 100'000);
  EXPECT_EQ(Read("area/35/map.bin"), content);
  EXPECT_EQ(Folder.Names("area"), "35 35/map.bin");
  EXPECT_TRUE(std::ranges::is_sorted(shares));
  EXPECT_GE(shares.size(), 5u);
  EXPECT_EQ(shares.back(), 1);
}

TEST_F(HttpTest, AServerCannotFillThePhoneNorHoldItUp) {
  AddFile("map.bin", std::string(3'000'000, 'x'));
  for (const char* file : {"", "area/map.bin"}) {
    fs::path kept = *file ? Folder / file : fs::path();
    HttpRequest request{.Address = "/map.bin", .Largest = 1'000'000, .File = kept, .Resume = true};
    EXPECT_EQ(Ask(request).Result, End::TooMuch);
    EXPECT_EQ(Read("area/map.bin.unfinished"), "none");
    request.Largest = 3'000'000;
    EXPECT_TRUE(Ask(request).Ok());
  }
  Server->BytesPerSecond = 1000;  // never silent
  EXPECT_EQ(Ask({.Address = "/map.bin", .Longest = 2}).Result, End::TooMuch);
  EXPECT_EQ(Took, 120);
}

TEST_F(HttpTest, WhatDoesntFitOnThePhoneLeavesItsRoomToOthers) {
  AddFile("map.bin", std::string(300'000, 'x'));
  rlimit before;
  getrlimit(RLIMIT_FSIZE, &before);
  rlimit full{100'000, before.rlim_max};
  auto told = std::signal(SIGXFSZ, SIG_IGN);
  setrlimit(RLIMIT_FSIZE, &full);
  auto reply = Ask({.Address = "/map.bin", .File = Folder / "map.bin", .Resume = true});
  setrlimit(RLIMIT_FSIZE, &before);
  std::signal(SIGXFSZ, told);
  EXPECT_EQ(reply.Result, End::NotStored);
  EXPECT_EQ(Read("map.bin.unfinished"), "none");
}

TEST_F(HttpTest, ResumesWhatAnInterruptedDownloadLeft) {
  std::string content;
  for (int i = 0; i < 20'000; ++i) content += std::to_string(i);
  AddFile("map.bin", content);
  HttpRequest request{.Address = "/map.bin", .File = Folder / "map.bin", .Resume = true};
  Server->Faults.Order("/map.bin cut 1");
  EXPECT_EQ(Ask(request).Result, End::Lost);
  EXPECT_EQ(Read("map.bin.unfinished"), content.substr(0, content.size() / 2));

  auto reply = Ask(request);
  EXPECT_EQ(reply.Status, 206) << reply.Error;
  EXPECT_EQ(Read("map.bin"), content);

  WriteFile(Folder / "map.bin.unfinished", content + "of another day");
  reply = Ask(request);
  EXPECT_EQ(reply.Status, 200) << reply.Error;
  EXPECT_EQ(Read("map.bin"), content);
  EXPECT_EQ(Read("map.bin.unfinished"), "none");
}

TEST_F(HttpTest, ARequestThatNobodyWaitsForIsDropped) {
  AddFile("map.bin", std::string(100'000, 'x'));
  Server->BytesPerSecond = 1'000'000;
  HttpRequest request{.Address = Url("/map.bin"), .File = Folder / "map.bin"};
  {
    Scope screen;
    auto load = [](Scope&, HttpRequest request) -> Task<> { co_await host().Http.Send(std::move(request)); };
    load(screen, request);
    Frames(2);
    EXPECT_NE(Read("map.bin.unfinished"), "none");
  }
  Frames();
  EXPECT_EQ(Read("map.bin.unfinished"), "none");

  auto kept = Stage.Http.Send(request);  // awaited later
  RunFor(0.2);
  EXPECT_TRUE(kept.Done());
  EXPECT_NE(Read("map.bin"), "none");
}

TEST_F(HttpTest, HeadTellsTheSizeAlone) {
  AddFile("map.bin", "12345");
  auto reply = Ask({.Method = "HEAD", .Address = "/map.bin"});
  EXPECT_TRUE(reply.Ok());
  EXPECT_EQ(reply.Size, 5);
  EXPECT_EQ(reply.Body, "");
}

TEST_F(HttpTest, SendsHeadersInOrderAndKeepsCookiesUntilCleared) {
  Listener other("HTTP/1.1 200 OK\r\nSet-Cookie: seen=1\r\nContent-Length: 0\r\n\r\n");
  Stage.Arrivals.Add(other);
  HttpRequest request{
      .Method = "PUT",
      .Address = other.Address(),
      .Headers = {{"Userstype", "1"}, {"Device", "Android\r\nScenic: 9"}, {"Content-Type", "text"}},
      .Body = "hello"};
  EXPECT_TRUE(Ask(request).Ok());
  EXPECT_THAT(other.Heard, testing::StartsWith("PUT / HTTP/1.1"));
  EXPECT_THAT(other.Heard,
              testing::EndsWith("\r\nUserstype: 1\r\nDevice: AndroidScenic: 9\r\nContent-Type: text\r\n"
                                "Content-Length: 5\r\n\r\nhello"));
  Ask(other.Address());
  EXPECT_THAT(other.Heard, testing::HasSubstr("Cookie: seen=1"));
  other.Heard.clear();
  Stage.Http.ClearCookies();
  Ask(other.Address());
  EXPECT_THAT(other.Heard, testing::Not(testing::HasSubstr("Cookie")));
}

TEST_F(HttpTest, WaitsInPlaceWhileTheNetworkGoesOn) {
  Words words;
  Note(words, "/index/scenics");
  Server->Faults.Order("/index/version slow 2");
  double before = Stage.Clock.Now();
  auto reply = Stage.Http.SendAndWait({.Address = Url("/index/version")});
  EXPECT_TRUE(reply.Ok()) << reply.Error;
  EXPECT_NEAR(Stage.Clock.Now() - before, 2, 0.1);
  EXPECT_TRUE(words.empty());
  Frames();
  EXPECT_EQ(words.size(), 1u);
}

TEST_F(HttpTest, WhoGetsAReplyMayWaitForAnotherInPlace) {
  std::string first, second;
  auto ask = [](std::string url, std::string& first, std::string& second) -> Task<> {
    first = (co_await host().Http.Send({.Address = url})).Body;
    second = host().Http.SendAndWait({.Address = url}).Body;
  };
  ask(Url("/index/service-tel"), first, second);
  Frames();
  EXPECT_THAT(first, testing::HasSubstr("400-000-0000"));
  EXPECT_EQ(first, second);
}

// Without the rule for the clock each run would differ.
TEST_F(HttpTest, TheSameStepsGiveTheSameFrames) {
  AddFile("map.bin", std::string(300'000, 'x'));
  auto run = [&] {
    Start();
    Server->BytesPerSecond = 2'000'000;
    for (auto* order : {"/index/version slow 0.05", "/check-connect drop 2", "/index/scenics away 1"})
      Server->Faults.Order(order);
    Words words;
    long start = Stage.Clock.Frame();
    for (int i = 0; i < 30; ++i) {
      for (auto* path : {"/map.bin", "/check-connect", "/index/version", "/index/scenics"})
        if (i % 3 == 0) Note(words, path);
      Frames();
    }
    RunFor(2);
    for (auto& word : words) word = fmt::format("{}{}", std::stol(word) - start, word.substr(word.find(' ')));
    return words;
  };
  Words first = run();
  EXPECT_EQ(first.size(), 40u);
  for (int i = 0; i < 20; ++i) EXPECT_EQ(run(), first);
}

}  // namespace
}  // namespace citywalk
