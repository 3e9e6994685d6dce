#include "net/rest_service.hpp"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include "../framework/kernel_fixture.hpp"
#include "assets/resource_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "host/journey/sight.hpp"
#include "host/stage/node_ref.hpp"

namespace citywalk {
namespace {

struct TelDto {
  std::string service_tel;
};
BOOST_DESCRIBE_STRUCT(TelDto, (), (service_tel))

// Takes no connection and refuses none.
class SilentPort {
 public:
  SilentPort() {
    bind(sockets_[0], Place(), size_);
    getsockname(sockets_[0], Place(), &size_);
    listen(sockets_[0], 0);
    for (int i = 1; i < 4; ++i) connect(sockets_[i], Place(), size_);  // fill its queue
  }
  ~SilentPort() {
    for (int each : sockets_) close(each);
  }
  std::string Url() const { return fmt::format("http://127.0.0.1:{}", ntohs(place_.sin_port)); }

 private:
  static int Socket() { return socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0); }
  sockaddr* Place() { return reinterpret_cast<sockaddr*>(&place_); }
  sockaddr_in place_{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  socklen_t size_ = sizeof(place_);
  int sockets_[4] = {Socket(), Socket(), Socket(), Socket()};
};

// The client under the feedback layer that a visitor sees.
class RestServiceTest : public KernelTest {
 protected:
  RestServiceTest() {
    Core& core = StartKernel<ResourceService, RestService>();
    GuiManager::Instance->CreateUINode("Feedback", core.node());
    Frames(2);
  }
  RestService& Rest() { return *RestService::Instance; }
  std::string Phone(RestOptions options = {}) {
    std::string phone = "pending";
    auto ask = [](RestService& rest, RestOptions options, std::string& to) -> Task<> {
      to = (co_await rest.Value<TelDto>("/index/service-tel", options, {"none"})).service_tel;
    };
    ask(Rest(), std::move(options), phone);
    RunFor(3);
    return phone;
  }
  int Sent() { return Stage.Http.Sent(); }
  static int Busy() { return HttpBusyness::GetInstance().BusynessCount(); }
  static bool Dialog() { return CheckNetwork::Instance->NetErrorGui->node().ActiveSelf(); }
  void Retry() { Answer("OkBtn"); }
  void Answer(const char* name) {
    auto& button = *(*CheckNetwork::Instance->NetErrorGui->Get<NodeRef>())[name];
    EventTriggerListener::Get(button).OnClick(&button);
  }
};

TEST_F(RestServiceTest, EveryFaultEndsTheWait) {
  struct Case {
    const char *fault, *phone;
    int sent;
  };
  for (auto [fault, phone, sent] :
       {Case{"refuse", "none", 1}, Case{"error", "none", 3}, Case{"drop 1", "400-000-0000", 2},
        Case{"away 3", "400-000-0000", 4}, Case{"cut 1", "400-000-0000", 2}, Case{"junk", "none", 1},
        Case{"null", "none", 1}, Case{"slow 1", "400-000-0000", 1}}) {
    SCOPED_TRACE(fault);
    Server->Faults.Order(std::string("/index ") + fault);
    int before = Sent();
    EXPECT_EQ(Phone(), phone);
    EXPECT_EQ(Sent() - before, sent);
    Server->Faults.Order("clear");
  }
}

// Whatever a screen asks for and however long the server fails, the visitor gets on.
TEST_F(RestServiceTest, NoFaultThatStaysHoldsTheVisitorUp) {
  constexpr const char* kPath = "/index/service-tel";
  using Ask = Task<> (*)(RestService&);
  const std::map<std::string, Ask> kinds = {
      {"GET",
       [](RestService& rest) -> Task<> {
         BusyHold busy;
         co_await rest.HttpGet<TelDto>(kPath);
       }},
      {"POST",
       [](RestService& rest) -> Task<> {
         BusyHold busy;
         co_await rest.HttpPost<TelDto>(kPath, "{}");
       }},
      {"PUT",
       [](RestService& rest) -> Task<> {
         BusyHold busy;
         co_await rest.HttpPut<TelDto>(kPath, "{}");
       }},
      {"DELETE",
       [](RestService& rest) -> Task<> {
         BusyHold busy;
         co_await rest.HttpDelete<TelDto>(kPath, "7");
       }},
      {"text",
       [](RestService& rest) -> Task<> {
         BusyHold busy;
         co_await rest.HttpGetString("index/tea.txt");
       }},
      {"group",
       [](RestService& rest) -> Task<> {
         BusyHold busy;
         co_await rest.RawHttpGet(kPath);
       }},
  };
  AddFile("index/tea.txt", "龙井");
  for (const char* fault : {"refuse", "error", "drop", "away", "cut", "junk", "null", "empty", "slow 40"})
    for (auto& [kind, ask] : kinds) {
      SCOPED_TRACE(kind + " " + fault);
      Server->Faults.Order(std::string("* ") + fault);
      auto asked = ask(Rest());
      RunFor(std::string_view(fault) == "slow 40" ? 31 : 5);
      bool waits = kind != "group" && kind != "text";
      EXPECT_EQ(Dialog(), std::string_view(fault) == "away" && waits);
      Server->Faults.Order("clear");
      if (Dialog()) {
        Retry();
        RunFor(1);
      }
      EXPECT_TRUE(asked.Done());
      EXPECT_EQ(Busy(), 0);
      EXPECT_FALSE(Dialog() || TipManager::Instance->MaskGo->ActiveSelf());
    }
}

TEST_F(RestServiceTest, WhatChangesSomethingGoesOutOnce) {
  for (const char* fault : {"drop", "error", "cut"}) {
    Server->Faults.Order(std::string("* ") + fault);
    int before = Sent();
    Rest().HttpPost<BoolDto>("/place/set-like?place_id=1");
    Rest().HttpGet<JsonValue>("/luckdraw/get-award", {.Changes = true});
    RunFor(2);
    EXPECT_EQ(Sent() - before, 2) << fault;
  }
}

// Once, and with the request's own text; who only reads says himself what is missing.
TEST_F(RestServiceTest, AChangeThatFailedIsTold) {
  auto told = [this](Task<bool> change) {
    RunFor(1);
    EXPECT_TRUE(change.Done() && !change.Value());
    std::string text;
    for (auto& shown : sight::Texts()) text += shown;
    RunFor(2);
    return text;
  };
  constexpr const char *kPost = "/my/set-award-use?id=1", *kGet = "/mail/clear-all-mail";
  for (const char* fault : {"error", "drop", "cut", "junk"}) {
    SCOPED_TRACE(fault);
    Server->Faults.Order(std::string("* ") + fault);
    EXPECT_EQ(told(Rest().Granted(kPost)), GeneralText::NetFailTip);
    EXPECT_EQ(told(Rest().Done(kGet, {.Failed = "没有清空"})), "没有清空");
    EXPECT_EQ(told(Rest().Posted(kPost, "{}", {.Failed = ""})), "");
    Rest().HttpGet<TelDto>("/index/service-tel");
    RunFor(1);
    EXPECT_TRUE(sight::Texts().empty());
    Server->Faults.Order("clear");
  }
  Server->Faults.Order("* null");
  EXPECT_EQ(told(Rest().Granted(kPost)), GeneralText::NetFailTip);
  Server->Faults.Order("* refuse");
  EXPECT_EQ(told(Rest().Granted(kPost)), "服务器繁忙，请稍后再试");
}

TEST_F(RestServiceTest, OneButtonLetsAllWaitingRequestsGoOn) {
  Server->Faults.Order("* away");
  std::vector<Task<TelDto>> phones;
  for (int i = 0; i < 3; ++i) phones.push_back(Rest().Value<TelDto>("/index/service-tel"));
  RunFor(10);
  EXPECT_TRUE(Dialog());
  Server->Faults.Order("clear");
  Retry();
  RunFor(1);
  for (auto& phone : phones) EXPECT_TRUE(phone.Done());
  EXPECT_FALSE(Dialog());
}

TEST_F(RestServiceTest, TheDialogGoesWhenTheNetworkIsBack) {
  Server->Faults.Order("* away");
  Server->Faults.Order("* cut 1");  // it went in the middle of an answer
  auto phone = Rest().Value<TelDto>("/index/service-tel");
  RunFor(10);
  EXPECT_TRUE(Dialog());
  Server->Faults.Order("clear");
  RunFor(3);
  EXPECT_FALSE(Dialog());
  EXPECT_TRUE(phone.Done());
}

TEST_F(RestServiceTest, WhoDoesWithoutANetworkWaitsForNothingUntilItIsBack) {
  Server->Faults.Order("* away");
  auto phone = Rest().Value<TelDto>("/index/service-tel");
  RunFor(10);
  auto late = Rest().Value<TelDto>("/index/service-tel");
  Answer("LaterBtn");
  RunFor(1);
  EXPECT_TRUE(phone.Done() && late.Done());
  int before = Sent();
  EXPECT_EQ(Phone(), "none");
  EXPECT_EQ(Sent(), before + 1);
  EXPECT_FALSE(Dialog());

  Server->Faults.Order("clear");
  EXPECT_EQ(Phone(), "400-000-0000");
  Server->Faults.Order("* away 3");
  EXPECT_EQ(Phone(), "400-000-0000");
}

TEST_F(RestServiceTest, WithWhoeverAskedTheRequestAndItsDialogGo) {
  Server->Faults.Order("* away");
  for (double seconds : {0.5, 10.0}) {  // while it tries, while the visitor is asked
    auto phone = Rest().Value<TelDto>("/index/service-tel");
    RunFor(seconds);
    EXPECT_EQ(Dialog(), seconds > 5);
    phone = {};
    Frames(5);
    int before = Sent();
    RunFor(2);
    EXPECT_EQ(Sent(), before);
    EXPECT_FALSE(Dialog());
  }
}

// A network that swallows everything refuses nothing, so few attempts take long.
TEST_F(RestServiceTest, ASilentNetworkIsToldOfAfterOneAttempt) {
  SilentPort silent;
  UrlHelper::Server = silent.Url();
  Stage.Arrivals.StandStill = false;
  auto phone = Rest().Value<TelDto>("/index/service-tel");
  for (int i = 0; i < 320; ++i) Stage.Frame(0.1);
  EXPECT_TRUE(Dialog());
  UrlHelper::Server = Server->Url();
}

TEST_F(RestServiceTest, ThePathsOwnRuleChoosesTheApiButTheOldOneDeletes) {
  Server->Faults.Order("/api refuse");
  auto asks_old = [&](Task<RestService::Result<JsonValue>> reply) {
    RunFor(0.5);
    return reply.Done() && reply.Value() && !reply.Value()->status;
  };
  EXPECT_FALSE(asks_old(Rest().HttpGet<JsonValue>("/index/service-tel")));
  EXPECT_TRUE(asks_old(Rest().HttpGet<JsonValue>("/check-connect")));
  EXPECT_FALSE(asks_old(Rest().HttpGet<JsonValue>("/place/get-place-list")));
  EXPECT_TRUE(asks_old(Rest().HttpDelete<JsonValue>("/place/get-place-list", "7")));
  Core::ReUseOldApi = true;
  EXPECT_TRUE(asks_old(Rest().HttpGet<JsonValue>("/place/get-place-list")));
  Core::ReUseOldApi = false;
}

TEST_F(RestServiceTest, KeysAndValuesComeInPairs) {
  Core::ReMoniLineData = true;
  auto here = std::filesystem::current_path();
  std::filesystem::create_directories(Folder / "MoniData");
  WriteFile(Folder / "MoniData/line-judge__line=7&all=true_new_sort.json", R"({"status":true,"data":3})");
  std::filesystem::current_path(Folder / "");
  int errors = ErrorsLogged();
  auto reply = Rest().HttpGetByKeys<int>("/line/line-judge", true, false, true, "line", 7, "all", true);
  EXPECT_TRUE(reply.Done() && reply.Value() && reply.Value()->data == 3);
  EXPECT_EQ(ErrorsLogged(), errors);
  reply = Rest().HttpGetByKeys<int>("/line/line-judge", true, false, true, "line", 7, "all", true, "rest");
  EXPECT_TRUE(reply.Done() && reply.Value() && reply.Value()->data == 3);
  EXPECT_EQ(ErrorsLogged(), errors + 1);
  std::filesystem::current_path(here);
  Core::ReMoniLineData = false;
}

TEST(ScalarDto, ReadsItselfFromAText) {
  EXPECT_TRUE(BoolDto(R"({"result": true})").result);
  EXPECT_EQ(IntDto(R"({"result": "3"})").result, 3);
  EXPECT_EQ(StringDto(R"({"result": "溪街"})").result, "溪街");
  EXPECT_TRUE(ByteDto(R"({"result": "text"})").result.empty());
  EXPECT_EQ(FloatDto("no JSON").result, 0);
}

TEST(RestService, TheOutlineOfAnAnswerHasItsNamesSorted) {
  std::ostringstream outline;
  RestService::ToTabJson(outline, JsonValue(R"({"status":true,"data":{"id":3}})"), 1);
  RestService::ToTabJson(outline, JsonValue("[3]"), 1);
  RestService::ToTabJson(outline, JsonValue(), 1);
  EXPECT_EQ(outline.str(), "\t\"data\"\t\"status\"null");
}

TEST_F(RestServiceTest, AStoredReplyStandsInForALine) {
  std::filesystem::create_directories(Folder / "MoniData");
  WriteFile(Folder / "MoniData/line-detail__user_line_id=7_new_sort.json",
            R"({"status":true,"data":{"result":3}})");
  auto here = std::filesystem::current_path();
  std::filesystem::current_path(Folder / "");
  Core::ReMoniLineData = true;
  int before = Sent();
  auto line = Rest().Value<IntDto>("/line/line-detail?user_line_id=7");
  EXPECT_TRUE(line.Done() && line.Value().result == 3);
  EXPECT_EQ(Sent(), before);
  Core::ReMoniLineData = false;
  std::filesystem::current_path(here);
}

TEST_F(RestServiceTest, CachesWhatWasGrantedUntilTheUserChanges) {
  Server->Faults.Order("/index refuse 1");
  EXPECT_EQ(Phone({.Cache = true}), "none");
  EXPECT_EQ(Phone({.Cache = true}), "400-000-0000");
  int before = Sent();
  Phone({.Cache = true});
  EXPECT_EQ(Sent(), before);
  Rest().SetTokens("other", "other");
  Phone({.Cache = true});
  EXPECT_EQ(Sent(), before + 1);
}

TEST_F(RestServiceTest, WhatWasReadComesAgainUnlessItMayHaveChanged) {
  const std::string number = "400-000-0000";
  auto phone = [&](const char* fault, RestOptions options = {.KeptAnywhere = true}) {
    Server->Faults.Order(fault);
    std::string phone = Phone(std::move(options));
    Server->Faults.Order("clear");
    return phone;
  };
  EXPECT_EQ(phone("* error"), "none");
  EXPECT_EQ(Phone({.KeptAnywhere = true}), number);
  for (const char* fault : {"* error", "* drop", "* cut", "* junk"}) EXPECT_EQ(phone(fault), number) << fault;
  EXPECT_EQ(phone("* error", {}), "none") << "what must be today's";
  EXPECT_EQ(phone("* refuse"), "none") << "that is an answer";

  struct Case {
    std::string change, fault, then;
  };
  for (auto& [change, fault, then] : {Case{"/place/set-like", "error", number},           // of something else
                                      Case{"/index/search-word-del", "away", number},     // it never left
                                      Case{"/index/search-word-del", "drop", "none"}}) {  // but it's stored
    SCOPED_TRACE(change + " " + fault);
    Phone({.KeptAnywhere = true});
    Server->Faults.Order(change + " " + fault);
    Rest().Posted(change, "{}", {.Aside = true});
    RunFor(RestService::kAsideSeconds + 1);
    EXPECT_EQ(phone("* error"), then);
  }
  Phone({.KeptAnywhere = true});
  phone("* empty");
  EXPECT_EQ(phone("* error"), "none") << "there was nothing any more";
  Phone({.Kept = true});
  Rest().Posted("/index/search-word-del", "{}");
  EXPECT_EQ(phone("* error", {.Kept = true}), number) << "no visitor changes what a town tells";
  Rest().SetTokens("other", "other");
  EXPECT_EQ(phone("* error", {.Kept = true}), "none") << "it was told somebody else";
}

TEST_F(RestServiceTest, WhatWasReadLongAgoMakesRoom) {
  const RestOptions kept = {.Kept = true, .Resource = true};
  auto there = [&](const char* name) { return Wait(Rest().HttpGet<StringDto>(name, kept)).has_value(); };
  std::string large = ToJson(std::map<std::string, std::string>{{"result", std::string(3 << 20, 'a')}});
  for (const char* name : {"first", "second", "third"}) {
    AddFile(name, R"({"status": true, "data": )" + large + "}");
    EXPECT_TRUE(there(name));
  }
  Server->Faults.Order("* error");
  EXPECT_FALSE(there("first"));
  EXPECT_TRUE(there("third"));
}

TEST_F(RestServiceTest, WhatWasAskedAheadIsTheFirstAnswer) {
  auto sent_for_phone = [&] {
    int before = Sent();
    EXPECT_EQ(Phone(), "400-000-0000");
    return Sent() - before;
  };
  auto ahead = [&] { Rest().Ahead("/index/service-tel"); };
  ahead();
  EXPECT_EQ(sent_for_phone(), 0);
  EXPECT_EQ(sent_for_phone(), 1);
  for (const char* fault : {"refuse", "error", "away", "null", "empty"}) {
    Server->Faults.Order(std::string("* ") + fault + " 1");
    ahead();
    EXPECT_EQ(sent_for_phone(), 1) << fault;
    EXPECT_TRUE(sight::Texts().empty()) << fault;
  }
  ahead();
  RunFor(40);
  EXPECT_EQ(sent_for_phone(), 1) << "it may have changed";
  ahead();
  Rest().Posted("/place/set-like?place_id=1", "");
  EXPECT_EQ(sent_for_phone(), 1) << "it was changed";
  Server->Faults.Order("* refuse 1");
  EXPECT_FALSE(Wait(Rest().Ahead("/index/service-tel")));
  EXPECT_TRUE(Wait(Rest().Ahead("/index/service-tel"))) << "the server may be well again";
}

TEST_F(RestServiceTest, WhatSomebodyElseAskedForIsGivenToNobody) {
  for (bool ahead : {false, true}) {
    Rest().SetTokens("one", "one");
    Server->Faults.Order("* slow 2");
    if (ahead) Rest().Ahead("/index/service-tel");
    auto answer = Rest().Value<TelDto>("/index/service-tel", {}, {"none"});
    Rest().Posted("/index/search-word-del", "{}");
    RunFor(1);
    Rest().SetTokens("other", "other");
    RunFor(2);
    EXPECT_EQ(Wait(std::move(answer)).service_tel, "none");
    EXPECT_TRUE(sight::Texts().empty()) << "nor are they told of a lost answer";
  }
}

TEST(WithQuery, NoValueAddsAParameter) {
  EXPECT_EQ(WithQuery("/search?type=1", {{"keyword", "茶 & a=b#"}}),
            "/search?type=1&keyword=%E8%8C%B6%20%26%20a%3Db%23");
}

}  // namespace
}  // namespace citywalk
