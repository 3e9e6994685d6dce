#include "app/common/common_service.hpp"

#include "../framework/kernel_fixture.hpp"
#include "app/lines/service/route_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/settings/setting_service.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
namespace {

class CommonServiceTest : public KernelTest {
 protected:
  CommonServiceTest() {
    LogIn("13800000003");
    StartKernel<PersistenceService, SettingService, RestService, RouteService, CommonService>();
    Stage.Root.Add("Feedback").Add<TipManager>();
    RestService::Instance->SetTokens(OldToken("13800000003"), Token);
  }
  template <class T>
  T Result(Task<T> task) {
    std::optional<T> result;
    auto wait = [](Task<T> task, std::optional<T>& to) -> Task<> { to = co_await std::move(task); };
    wait(std::move(task), result);
    RunFor(1);
    EXPECT_TRUE(result);
    return result.value_or(T{});
  }
  CommonService& Common() { return *CommonService::Instance; }
};

TEST_F(CommonServiceTest, MailsComeUnclaimedFirstThenByDay) {
  auto mails = Result(Common().GetUserMails());
  ASSERT_GT(mails.size(), 1u);
  EXPECT_TRUE(std::ranges::is_sorted(mails, {}, &EmailDto::is_get));
  EXPECT_TRUE(Result(Common().GetMailInfo(mails[0].id)));
  EXPECT_TRUE(Result(Common().ClearAllEmail()));
  EXPECT_TRUE(Result(Common().GetUserMails()).empty());
}

TEST_F(CommonServiceTest, AMailWithoutItsDateIsTheOldest) {
  for (auto& user : std::filesystem::directory_iterator(Folder / "state/users"))
    WriteFile(user.path() / "mails.json",
              R"([{"id": "1"}, {"id": "2", "send_time": "2026-04-12 10:00:00"},
                  {"id": "3", "send_time": "2026-04-20 10:00:00"}])");
  std::string ids;
  for (auto& mail : Result(Common().GetUserMails())) ids += mail.id;
  EXPECT_EQ(ids, "321");
}

TEST_F(CommonServiceTest, FavouritesComeAndGo) {
  size_t before = Result(Common().GetCollectionList(1, 50, GoodType::SetMeal)).size();
  EXPECT_TRUE(Result(Common().AddCollection(101, GoodType::SetMeal)));
  auto now = Result(Common().GetCollectionList(1, 50, GoodType::SetMeal));
  EXPECT_GE(now.size(), before);
  EXPECT_TRUE(
      std::ranges::any_of(now, [](auto& each) { return each.id_value == 101 && !each.info.name.empty(); }));
  Result(Common().DelCollection({"101"}, GoodType::SetMeal));
  now = Result(Common().GetCollectionList(1, 50, GoodType::SetMeal));
  EXPECT_TRUE(std::ranges::none_of(now, [](auto& each) { return each.id_value == 101; }));
}

TEST_F(CommonServiceTest, ALostTurnOfTheWheelIsNotRepeated) {
  EXPECT_FALSE(Result(Common().GetLotteryAllAwardHph()).empty());
  Server->Faults.Order("/luckdraw drop");
  int before = Stage.Http.Sent();
  EXPECT_FALSE(Result(Common().GetLotteryPhp()));
  EXPECT_EQ(Stage.Http.Sent(), before + 1);
}

TEST_F(CommonServiceTest, CardsAreExchangedForTheRouteThatTheServerRecommends) {
  auto& settings = *SettingService::Instance;
  settings.SetMainRouteId(5);
  Server->Faults.Order("/route refuse 1");
  EXPECT_EQ(Result(RouteService::Instance->GetMainpageRouteId()), 5);
  EXPECT_FALSE(Result(Common().GetCollectExchanges(0)).empty());
  EXPECT_EQ(settings.MainRouteId(), 1);
}

TEST_F(CommonServiceTest, WithoutTheServerTheBuiltInPhoneIsGiven) {
  EXPECT_EQ(Result(Common().SetTelPhone()), "400-000-0000");
  EXPECT_FALSE(Result(Common().GetTravelNoteSum(0, 5)).empty());
  EXPECT_FALSE(Result(Common().GetSearchPackageData(SearchType::SetMeal)).hot.empty());
}

}  // namespace
}  // namespace citywalk
