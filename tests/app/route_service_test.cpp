#include "app/town/lines/route_service.hpp"

#include "../framework/kernel_fixture.hpp"
#include "app/places/comments/comment_service.hpp"
#include "app/rewards/sharing/activity_share_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
namespace {

// What no page asks for yet is answered all the same.
TEST_F(KernelTest, RoutesTellWhatIsOnThem) {
  StartKernelAs<PersistenceService, SettingService, RestService, LineService, RouteService, CommentService,
                ActivityShareService>("13800000005");
  RouteService& routes = *RouteService::Instance;
  EXPECT_EQ(Wait(routes.GetRouteById(1))->name, "水巷慢行");
  EXPECT_FALSE(Wait(routes.GetRouteById(99)));
  EXPECT_EQ(Wait(routes.GetRouteIdByExploreId(2)), 1);
  EXPECT_EQ(Wait(routes.GetRouteIdByExploreId(99)), 0);
  auto states = Wait(routes.GetAllRouteExploreStates()).value();
  ASSERT_FALSE(states.empty());
  EXPECT_GT(states.front()->explore_count, states.front()->complete_count);
  EXPECT_EQ(Wait(routes.GetExploreName(2)), "西河湾");
  EXPECT_FALSE(routes.GetExploreByIdMeal(2)) << "no line is chosen";
  EXPECT_EQ(Wait(routes.GetMoveRoute())->size(), 2u);
  EXPECT_EQ(Wait(routes.GetAllMoveRoutePlaces())->front()->name, "渡口");
  EXPECT_FALSE(Wait(routes.GetPlayIntroductionChart(1))->result.empty());
  EXPECT_FALSE(Wait(routes.GetHelpAtlas())->result.empty());

  auto& comments = *CommentService::Instance;
  for (auto type : {CommentType::Place, CommentType::PublicPlace})
    EXPECT_EQ(Wait(comments.GetComments(type, 3))->size(), Wait(comments.GetCommentNums(type, 3)));
  EXPECT_TRUE(Wait(ActivityShareService::Instance->GetCompletePhoto()));
  EXPECT_TRUE(Wait(ActivityShareService::Instance->GetNewYearDisCount()));
}

}  // namespace
}  // namespace citywalk
