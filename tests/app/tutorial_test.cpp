#include "app/newcomers/walk/tutorial.hpp"
#include "app/account/user_service.hpp"
#include "app/map/location/location_manager.hpp"
#include "app/map/location/map_service.hpp"
#include "app/town/area/lbs_service.hpp"
#include "app/town/guide_ctrl.hpp"
#include "start_fixture.hpp"

namespace citywalk {
namespace {

class TutorialTest : public StartTest {};

TEST_F(TutorialTest, ALogoutEndsItForTheNextUserToo) {
  Enter();
  Tutorial::Begin(GuideType::Map);
  SettingService& settings = *SettingService::Instance;
  EXPECT_EQ(settings.ChooseUserLineId(), 1);
  UserService::Instance->LogoutClearData();
  RunFor(2);
  EXPECT_FALSE(GuideCtrl::Instance->EnableTravelGuide);
  LBSService& areas = *LBSService::Instance;
  EXPECT_FALSE(areas.CurrCityCode());
  EXPECT_EQ(settings.ChooseUserLineId(), 0);
  areas.SetCurrCityCode(std::make_shared<CityCodeDto>(CityCodeDto{.code = "310200", .name = "云汀市"}));
  ASSERT_TRUE(settings.CityCode());
  EXPECT_EQ(settings.CityCode()->code, "310200");
}

TEST_F(TutorialTest, ItsWalkLeavesNobodyInTheTown) {
  Enter();
  Tutorial::Begin(GuideType::SimulationTravel);
  RunFor(1);
  const MapService& map = *MapService::Instance;
  LocationManager::Instance().SetUserMapPosition(120.4249, 30.8846, false);
  EXPECT_TRUE(map.IsLocationService);
  Tutorial::End();
  RunFor(5);
  EXPECT_FALSE(map.IsLocationService);
  EXPECT_FALSE(map.UserMapPos);
}

}  // namespace
}  // namespace citywalk
