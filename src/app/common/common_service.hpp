#pragma once
#include "app/common/collect_exchange_dto.hpp"
#include "framework/developer/report_manager.hpp"
#include "framework/kernel/service_manager.hpp"
#include "net/ask_list.hpp"
#include "records/goods.hpp"
#include "records/mails.hpp"

namespace citywalk {

// Requests that several screens share. What can't be had is the type's own nothing: false, 0, an empty list
// or none; the visitor has been told why.
class CommonService : public ServiceBase {
 public:
  inline static Ref<CommonService> Instance;
  template <class T>
  using List = std::vector<T>;
  template <class T>
  using Page = std::optional<List<T>>;  // none when it couldn't be had, so that it isn't taken for empty

  // Reports and customer service
  Task<bool> PostUploadFoot(std::string strFoot, int scenic_id);
  Task<bool> AddError(UserReportDto report);
  Task<std::string> SetTelPhone();

  // Awards and the lucky wheel
  Task<Page<AwardDto>> GetUserAwards(int page, int limit);
  Task<std::optional<int>> GetAwardCount();
  Task<bool> UseAward(int userAwardId);
  Task<std::optional<CouponDto>> GetCoupon(int awardId);
  Task<bool> GetNoviceAward();
  Task<std::optional<LotteryAwardDto>> GetLotteryPhp();  // a turn of the wheel; id -1: too few coins
  Task<List<LotteryItemDto>> GetLotteryAllAwardHph();

  // Exchange of collected cards
  Task<Page<CollectExchangeResultDto>> GetCollectExchanges(int arId);  // 0: of the main route
  Task<bool> ExchangeItem(int collectExchangeId, int userLineId);
  Task<std::optional<ItemResultDto>> GetItem(int itemId);

  // Mail
  Task<Page<EmailDto>> GetUserMails();
  // Their order: unclaimed ones first, then the newer day. Below 0: `a1` comes first.
  static int ExcuteSort(const EmailDto& a1, const EmailDto& a2);
  Task<std::optional<EmailDetailDto>> GetMailInfo(std::string emailId);
  Task<bool> GetAwards(std::string emailId);
  Task<bool> GetAllAward();
  Task<bool> ClearAllEmail();
  Task<bool> HaveUnReadEmail();

  // Travel notes and search
  Task<SharedList<TravelNoteResutlDto>> GetTravelNoteSum(int skipSum, int takeSum);
  Task<SearchDto> GetSearchPackageData(SearchType type);
  Task<Page<SearchResultDto>> SearchByKeyword(std::string keyword, SearchType type);
  Task<bool> ClearHistoryData(SearchType type);

  // Favourites
  Task<Page<CollectionItemDto>> GetCollectionList(int page, int limit, GoodType type);
  Task<bool> AddCollection(int goodId, GoodType type);
  Task<bool> DelCollection(List<std::string> goodids, GoodType type);

  void Setup() override;

 private:
  Task<bool> claim(std::string url);
  Task<> sendReport(UserReportDto report);
};

}  // namespace citywalk
