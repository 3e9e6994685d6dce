#include "net/rest_service.hpp"

#include "../framework/kernel_fixture.hpp"
#include "framework/http_busyness.hpp"

namespace citywalk {
namespace {

struct TelDto {
  std::string service_tel;
};
BOOST_DESCRIBE_STRUCT(TelDto, (), (service_tel))

class RestServiceTest : public KernelTest {
 protected:
  RestServiceTest() { StartKernel<RestService>(); }
  RestService& Rest() { return *RestService::Instance; }
  std::string Phone(RestOptions options = {.New = true}) {
    std::string phone = "pending";
    auto ask = [](RestService& rest, RestOptions options, std::string& to) -> Task<> {
      to = (co_await rest.Value<TelDto>("/index/service-tel", options, {"none"})).service_tel;
    };
    ask(Rest(), std::move(options), phone);
    RunFor(3);
    return phone;
  }
  int Sent() { return Stage.Http.Sent(); }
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
    EXPECT_EQ(HttpBusyness::GetInstance().BusynessCount(), 0);
    Server->Faults.Order("clear");
  }
}

TEST_F(RestServiceTest, WhatChangesSomethingGoesOutOnce) {
  Server->Faults.Order("* drop");
  int before = Sent();
  Rest().Post<BoolDto>("/place/set-like?place_id=1");
  Rest().Get<JsonValue>("/luckdraw/get-award", {.New = true, .Changes = true});
  RunFor(2);
  EXPECT_EQ(Sent() - before, 2);
}

TEST_F(RestServiceTest, NobodyKeepsAskingForWhoHasGone) {
  Server->Faults.Order("* away");
  Node& page = Stage.Root.Add("page");
  { auto forgotten = Rest().Get<JsonValue>("/index/service-tel"); }
  Frames(5);
  int before = Sent();
  page.Destroy();
  RunFor(2);
  EXPECT_LE(Sent() - before, 1);
}

TEST_F(RestServiceTest, CachesWhatWasGrantedUntilTheUserChanges) {
  Server->Faults.Order("/index refuse 1");
  EXPECT_EQ(Phone({.Cache = true, .New = true}), "none");
  EXPECT_EQ(Phone({.Cache = true, .New = true}), "400-000-0000");
  int before = Sent();
  Phone({.Cache = true, .New = true});
  EXPECT_EQ(Sent(), before);
  Rest().SetTokens("other", "other");
  Phone({.Cache = true, .New = true});
  EXPECT_EQ(Sent(), before + 1);
}

TEST_F(RestServiceTest, AfterFortyNineFailuresRequestsWaitForTheVisitor) {
  Server->Faults.Order("* away");
  std::string phone = "pending";
  auto ask = [](RestService& rest, std::string& to) -> Task<> {
    to = (co_await rest.Value<TelDto>("/index/service-tel", {.New = true})).service_tel;
  };
  ask(Rest(), phone);
  RunFor(10);
  int before = Sent();
  EXPECT_TRUE(Core::Instance->wNetTip);
  RunFor(5);
  EXPECT_EQ(Sent(), before);
  Server->Faults.Order("clear");
  Core::Instance->wNetTip = false;  // the dialog's button
  RunFor(1);
  EXPECT_EQ(phone, "400-000-0000");
}

TEST(WithQuery, NoValueAddsAParameter) {
  EXPECT_EQ(WithQuery("/search?type=1", {{"keyword", "茶 & a=b#"}}),
            "/search?type=1&keyword=%E8%8C%B6%20%26%20a%3Db%23");
}

}  // namespace
}  // namespace citywalk
