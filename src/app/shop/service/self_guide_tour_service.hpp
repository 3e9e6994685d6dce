#pragma once
#include "app/shop/records/cart_lines.hpp"
#include "app/shop/records/condition_data.hpp"
#include "app/shop/records/food_dto.hpp"
#include "app/shop/records/order_dto.hpp"
#include "app/shop/records/package_tour_record_dto.hpp"
#include "app/shop/records/received_package.hpp"
#include "app/town/area/lbs_service.hpp"
#include "framework/kernel/service_manager.hpp"
#include "net/ask_list.hpp"

namespace citywalk {

// What the shop asks of the server. No list at all, or no record, means that it failed: the visitor has been
// told why.
class SelfGuideTourService : public ServiceBase {
 public:
  inline static Ref<SelfGuideTourService> Instance;
  template <class T>
  using Shared = std::shared_ptr<T>;

  // Packages
  Task<SharedList<PackageTourDto>> GetPackageTours(PackageTourConditionDto condition);
  Task<SharedList<PackageTourRecordDto>> GetPackageTourRecords(int curPage, int limit);  // that were bought
  Task<std::optional<std::vector<PackageCodeDetails>>> GetCodeDetails(int packageItemId);
  Task<SharedList<MiddlePackage>> GetMiddlePacakge(int goodId);  // one variant, or all of a package
  Task<SharedMaster> GetMasetInfo(int talentId);

  // What the server no longer offers. These end at once, with nothing.
  Task<SharedPackageInfo> GetPackageTourInfo(int goodId);
  Task<int> GetPackageStock(int packageId);
  Task<Shared<MiddlePackageOrder>> PlaceOrder(std::vector<ShoopingCart> packageCart,
                                              std::vector<TicketCart> ticketCart);
  Task<SharedList<MiddlePackageTicket>> GetMiddlePackageTickets(int travelPackageId);
  Task<SharedList<ReceivePackageDto>> GetReceivePackages(PackageTag tag, int limit, int page);
  Task<Shared<SaleCodeDto>> GetSaleCode(int packageItemId);
  Task<Shared<OtherPackageDto>> GetOtherPackageTour(bool isRefresh);
  Task<std::optional<std::vector<ConditionData>>> GetPackageCondition();
  Task<SharedList<CategoryInfo>> GetCategorys(int scenicId);
  Task<SharedList<TravelPackage>> GetTravelPackages();
  Task<bool> SubmitBussinessRequire(std::string name, std::string purchaser, std::string mobile, int num,
                                    std::string demands);
  Task<SharedList<MyTicketDto>> GetMyTicketList(TicketUsingType type, int limit, int page);

  // Food
  Task<SharedList<FoodItemDto>> GetFoodList(FoodListParamsDto parameters);
  Task<FoodDetailDto> GetFoodDetailById(int goodId);
  Task<SharedList<CategoryInfo>> GetCategorysByType(int type, int num);
  Task<SharedList<MyFoodDto>> GetMyFoods(int page, int limit);
  Task<SharedList<MyFoodDto>> GetMyFoodsByStatus(FoodStatus status, int page, int limit);
  Task<Shared<MyFoodInfoDto>> GetUserFoodDetail(int id);

  // Tickets
  Task<MyTicketInfoDto> GetMyTicketInfo(int id);
  Task<SharedList<TicketStoreInfoDto>> GetTicketList(TicketConditionDto dto);
  Task<TicketDetailDto> GetTicketDetail(int place_id);
  Task<SharedList<TicketCommentDto>> GetTicketComments(int place_id, int page, int maxLimit);
  Task<RestService::Result<TicketBookDto>> TicketOrder(TicketOrderDto order);
  Task<bool> GetCancelTicket(int id);
  // The areas of a city, by which tickets can be screened; CityScenicesLists has them by the same numbers.
  Task<std::optional<std::vector<ConditionData>>> GetTicketConditionData(std::string cityCode);
  std::map<int, SharedScenic> CityScenicesLists;

  // Travellers
  Task<SharedList<RealNameDto>> GetRealNameInfoList();
  Task<Shared<RealNameDto>> GetRealNameInfoById(int id);
  Task<bool> DelRealNameInfoById(int id);
  Task<Shared<RealNameDto>> SaveRealNameInfo(std::string name, int certType, std::string certNum, int id);

  // By what the server screens packages; the visitor chooses among the first three.
  static constexpr std::array<ConditionKey, 4> PackageConditionMap = {{{"theme_play", "主题玩法"},
                                                                       {"crowd_play", "旅游人群"},
                                                                       {"play_date", "游玩天数"},
                                                                       {"supplier", "供应商"}}};
  static constexpr std::span PackagePlay{PackageConditionMap.data(), 3};
  static constexpr std::array<ConditionKey, 1> TicketPlay = {{{"city", "目的地"}}};
};

inline SelfGuideTourService& Shop() { return *SelfGuideTourService::Instance; }

}  // namespace citywalk
