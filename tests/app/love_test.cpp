#include "../backend/fixture.hpp"
#include "app/places/love_service.hpp"
#include "framework/core.hpp"
#include "net/rest_service.hpp"
#include "net/url_helper.hpp"

namespace citywalk {
namespace {

class LoveTest : public BackendTest {
 protected:
  LoveTest() {
    LogIn("13800000002");
    UrlHelper::Server = Server->Url();
    Core::Start = {.First = {},
                   .Register =
                       [](Node&) {
                         Core::Instance->AddService<RestService>();
                         Core::Instance->AddService<LoveService>();
                       },
                   .ServicesReady = {}};
    Stage.Root.Add("Core").Add<Core>();
    Frames(2);
    auto login = boost::json::parse(Data("/api/sms/login", R"({"source": 2, "mobile": "13800000002"})"));
    RestService::Instance->SetTokens(std::string(login.at("access_token").as_string()), Token);
  }
  ~LoveTest() override { Core::Start = {}; }
  std::string Toggle(LoveType type) {
    std::string outcome = "pending";
    auto toggle = [](LoveType type, std::string& to) -> Task<> {
      auto liked = co_await LoveService::Instance->SetLove(type, 3);
      to = !liked ? "failed" : *liked ? "liked" : "not liked";
    };
    toggle(type, outcome);
    RunFor(1);
    return outcome;
  }
};

TEST_F(LoveTest, AFailedToggleIsNoUnlike) {
  for (LoveType type : {LoveType::Place, LoveType::PlaceComment, LoveType::TravelNote}) {
    SCOPED_TRACE(static_cast<int>(type));
    EXPECT_EQ(Toggle(type), "liked");
    Server->Faults.Order("* error 1");
    EXPECT_EQ(Toggle(type), "failed");
    EXPECT_EQ(Toggle(type), "not liked");
  }
  EXPECT_EQ(LoveService::GetLoveNumStr(999), "999");
  EXPECT_EQ(LoveService::GetLoveNumStr(1000), "999+");
}

}  // namespace
}  // namespace citywalk
