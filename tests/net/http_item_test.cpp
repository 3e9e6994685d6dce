#include "../framework/kernel_fixture.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
namespace {

class GroupTest : public KernelTest, public Object {
 public:
  GroupTest() { StartKernel<RestService>(); }
  HttpItem Ask(const char* path) {
    return {1, 1, RestService::Instance->RawHttpGet(path), {this, &GroupTest::read}};
  }
  void read(const std::string& text, HttpItem& item) {
    ++Read;
    if (auto reply = FromJson<RestResult<JsonValue>>(text); reply && reply->status) item.Data = 1;
  }
  void done() { ++Done; }
  void Start(std::vector<HttpItem> items) {
    Read = Done = 0;
    Core::Instance->httpItemActionList.push_back({std::move(items), {this, &GroupTest::done}});
  }
  // The first answer names what to ask for next.
  void readAndAsk(const std::string&, HttpItem& item) {
    Core::Instance->httpItemActionList[0].httpItemList.push_back(Ask("/index/version"));
    item.Data = ++Read;
  }
  int Read = 0, Done = 0;
};

TEST_F(GroupTest, MayGrowWhileItsAnswersAreRead) {
  Start({{1, 1, RestService::Instance->RawHttpGet("/index/version"), {this, &GroupTest::readAndAsk}}});
  RunFor(1);
  EXPECT_EQ(Read, 2);
  EXPECT_EQ(Done, 1);
}

TEST_F(GroupTest, EndsOnceWithItsLastRequestHoweverThatEnds) {
  Server->Faults.Order("/index/version slow 1");
  Server->Faults.Order("/luckdraw error");
  Start({Ask("/index/service-tel"), Ask("/luckdraw/get-award-list"), Ask("/index/version")});
  RunFor(0.5);
  EXPECT_EQ(Read, 1);  // and not again while the last one is under way
  EXPECT_EQ(Done, 0);
  RunFor(1);
  EXPECT_EQ(Read, 2);
  EXPECT_EQ(Done, 1);
  EXPECT_TRUE(Core::Instance->httpItemActionList.empty());

  Server->Faults.Order("* away");
  Start({Ask("/index/service-tel"), Ask("/index/version")});
  RunFor(1);
  EXPECT_EQ(Read, 0);
  EXPECT_EQ(Done, 1);
}

}  // namespace
}  // namespace citywalk
