#include "../framework/kernel_fixture.hpp"
#include "app/places/love_service.hpp"

namespace citywalk {
namespace {

class LoveTest : public KernelTest {
 protected:
  LoveTest() { StartKernelAs<RestService, LoveService>("13800000002"); }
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
