#include "app/common/common_service.hpp"

#include "../framework/kernel_fixture.hpp"
#include "app/town/lines/route_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
namespace {

class CommonServiceTest : public KernelTest {
 protected:
  CommonServiceTest() {
    StartKernelAs<PersistenceService, SettingService, RestService, RouteService, CommonService>("device");
    Stage.Root.Add("Feedback").Add<TipManager>();
  }
  CommonService& Common() { return *CommonService::Instance; }
};

TEST_F(CommonServiceTest, MailsComeUnclaimedFirstThenByDay) {
  auto mails = Wait(Common().GetUserMails()).value();
  ASSERT_GT(mails.size(), 1u);
  EXPECT_TRUE(std::ranges::is_sorted(mails, {}, &EmailDto::is_get));
  EXPECT_TRUE(Wait(Common().GetMailInfo(mails[0].id)));
  EXPECT_TRUE(Wait(Common().ClearAllEmail()));
  EXPECT_TRUE(Wait(Common().GetUserMails()).value().empty());
}

TEST_F(CommonServiceTest, AMailWithoutItsDateIsTheOldest) {
  for (auto& user : std::filesystem::directory_iterator(Folder / "state/users"))
    WriteFile(user.path() / "mails.json",
              R"([{"id": "1"}, {"id": "2", "send_time": "2026-04-12 10:00:00"},
                  {"id": "3", "send_time": "2026-04-20 10:00:00"}])");
  BackendTest::Start();
  UrlHelper::Server = Server->Url();
  std::string ids;
  auto mails = Wait(Common().GetUserMails()).value();
  for (auto& mail : mails) ids += mail.id;
  EXPECT_EQ(ids, "321");
}

TEST_F(CommonServiceTest, FavouritesComeAndGo) {
  size_t before = Wait(Common().GetCollectionList(1, 50, GoodType::SetMeal))->size();
  EXPECT_TRUE(Wait(Common().AddCollection(101, GoodType::SetMeal)));
  auto now = Wait(Common().GetCollectionList(1, 50, GoodType::SetMeal)).value();
  EXPECT_GE(now.size(), before);
  EXPECT_TRUE(
      std::ranges::any_of(now, [](auto& each) { return each.id_value == 101 && !each.info.name.empty(); }));
  Wait(Common().DelCollection({"101"}, GoodType::SetMeal));
  now = Wait(Common().GetCollectionList(1, 50, GoodType::SetMeal)).value();
  EXPECT_TRUE(std::ranges::none_of(now, [](auto& each) { return each.id_value == 101; }));
}

TEST_F(CommonServiceTest, ALostTurnOfTheWheelIsNotRepeated) {
  EXPECT_FALSE(Wait(Common().GetLotteryAllAwardHph()).empty());
  Server->Faults.Order("/luckdraw drop");
  int before = Stage.Http.Sent();
  EXPECT_FALSE(Wait(Common().GetLotteryPhp()));
  EXPECT_EQ(Stage.Http.Sent(), before + 1);
}

TEST_F(CommonServiceTest, CardsAreExchangedForTheRouteThatTheServerRecommends) {
  auto& settings = *SettingService::Instance;
  settings.SetMainRouteId(5);
  Server->Faults.Order("/route refuse 1");
  EXPECT_EQ(Wait(RouteService::Instance->GetMainpageRouteId()), 5);
  EXPECT_FALSE(Wait(Common().GetCollectExchanges(0))->empty());
  EXPECT_EQ(settings.MainRouteId(), 1);
}

TEST_F(CommonServiceTest, WithoutTheServerTheBuiltInPhoneIsGiven) {
  EXPECT_EQ(Wait(Common().SetTelPhone()), "400-000-0000");
  EXPECT_FALSE(Wait(Common().GetTravelNoteSum(0, 5))->empty());
  EXPECT_FALSE(Wait(Common().GetSearchPackageData(SearchType::SetMeal)).hot.empty());
}

}  // namespace
}  // namespace citywalk
