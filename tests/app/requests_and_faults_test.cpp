#include "../framework/kernel_fixture.hpp"
#include "app/common/common_service.hpp"
#include "app/places/love_service.hpp"
#include "app/town/lines/audio_service.hpp"
#include "app/town/lines/route_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/settings/setting_service.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
namespace {

template <class T>
Task<> Await(Task<T> request, bool* ended) {
  co_await std::move(request);
  *ended = true;
}

// Whatever the server does to a request, its screen gets an answer and can go on.
TEST_F(KernelTest, EveryRequestEndsWhateverTheServerDoes) {
  StartKernelAs<PersistenceService, SettingService, RestService, RouteService, CommonService, LoveService,
                AudioService>("13800000004");
  Stage.Root.Add("Feedback").Add<TipManager>();
  CommonService& common = *CommonService::Instance;
  LoveService& love = *LoveService::Instance;

  bool ended = false;
  auto request = [&](auto ask) { return [&ended, ask] { Await(ask(), &ended); }; };
  const std::pair<const char*, std::function<void()>> requests[] = {
      {"PostUploadFoot", request([&] { return common.PostUploadFoot("120.1,30.2", 35); })},
      {"AddError", request([&] { return common.AddError({}); })},
      {"SetTelPhone", request([&] { return common.SetTelPhone(); })},
      {"GetUserAwards", request([&] { return common.GetUserAwards(1, 10); })},
      {"GetAwardCount", request([&] { return common.GetAwardCount(); })},
      {"UseAward", request([&] { return common.UseAward(1); })},
      {"GetCoupon", request([&] { return common.GetCoupon(7); })},
      {"GetNoviceAward", request([&] { return common.GetNoviceAward(); })},
      {"GetLotteryPhp", request([&] { return common.GetLotteryPhp(); })},
      {"GetLotteryAllAwardHph", request([&] { return common.GetLotteryAllAwardHph(); })},
      {"GetCollectExchanges", request([&] { return common.GetCollectExchanges(1); })},
      {"ExchangeItem", request([&] { return common.ExchangeItem(1, 1); })},
      {"GetItem", request([&] { return common.GetItem(7); })},
      {"GetUserMails", request([&] { return common.GetUserMails(); })},
      {"GetMailInfo", request([&] { return common.GetMailInfo("1"); })},
      {"GetAwards", request([&] { return common.GetAwards("1"); })},
      {"GetAllAward", request([&] { return common.GetAllAward(); })},
      {"ClearAllEmail", request([&] { return common.ClearAllEmail(); })},
      {"HaveUnReadEmail", request([&] { return common.HaveUnReadEmail(); })},
      {"GetTravelNoteSum", request([&] { return common.GetTravelNoteSum(0, 5); })},
      {"GetSearchPackageData", request([&] { return common.GetSearchPackageData(SearchType::Hotel); })},
      {"SearchByKeyword", request([&] { return common.SearchByKeyword("茶&=", SearchType::FineFood); })},
      {"ClearHistoryData", request([&] { return common.ClearHistoryData(SearchType::FineFood); })},
      {"GetCollectionList", request([&] { return common.GetCollectionList(1, 10, GoodType::Ticket); })},
      {"AddCollection", request([&] { return common.AddCollection(201, GoodType::Ticket); })},
      {"DelCollection", request([&] { return common.DelCollection({"201"}, GoodType::Ticket); })},
      {"GetLove", request([&] { return love.GetLove(LoveType::Place, 1); })},
      {"GetLoveNums", request([&] { return love.GetLoveNums(LoveType::Route, 1); })},
      {"SetLove", request([&] { return love.SetLove(LoveType::PlaceComment, 1); })},
      {"GetTourismLineAudio", request([&] { return AudioService::Instance->GetTourismLineAudio(1); })},
  };
  for (std::string fault :
       {"refuse", "error", "drop 1", "away 1", "cut 1", "junk", "null", "empty", "slow 3", "none"})
    for (auto& [name, ask] : requests) {
      if (fault != "none") Server->Faults.Order("* " + fault);
      ended = false;
      ask();
      for (int second = 0; second < 20 && !ended; ++second) RunFor(1);
      EXPECT_TRUE(ended) << name << " " << fault;
      Server->Faults.Order("clear");
    }
}

}  // namespace
}  // namespace citywalk
