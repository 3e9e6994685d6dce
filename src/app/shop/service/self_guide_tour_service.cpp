#include "app/shop/service/self_guide_tour_service.hpp"

#include "app/town/lines/line_service.hpp"

namespace citywalk {
HOST_COMPONENT(SelfGuideTourService);

namespace {

struct PackageListBody {
  std::string city, scenic, category_id, is_recom, sort, limit, page, supplier, theme, crowd, date;
};
BOOST_DESCRIBE_STRUCT(PackageListBody, (),
                      (city, scenic, category_id, is_recom, sort, limit, page, supplier, theme, crowd, date))

std::string Number(auto value) { return std::to_string(static_cast<int>(value)); }

template <class T>
Task<T> Removed(std::string path, T nothing = {}) {
  LogError("removed operation: {}", path);
  co_return nothing;
}

}  // namespace

Task<SharedList<PackageTourDto>> SelfGuideTourService::GetPackageTours(PackageTourConditionDto condition) {
  PackageListBody body{condition.city,
                       Number(condition.scenic),
                       Number(condition.category_id),
                       Number(condition.is_recom),
                       Number(condition.sort),
                       Number(condition.limit),
                       Number(condition.page),
                       Number(condition.supplier),
                       Number(condition.theme),
                       Number(condition.crowd),
                       Number(condition.date)};
  auto answer = co_await RestService::Instance->HttpPost<std::vector<SharedPackageTour>>(
      "/guided-tour/package-list", ToJson(body), {.KeptAnywhere = true, .Changes = false});
  if (!answer || !answer->status) co_return std::nullopt;
  co_return std::move(answer->data);
}

Task<SharedList<PackageTourRecordDto>> SelfGuideTourService::GetPackageTourRecords(int curPage, int limit) {
  return AskList<PackageTourRecordDto>(
      fmt::format("/guided-tour/already-purchased?limit={}&page={}", limit, curPage), {.KeptAnywhere = true});
}

Task<std::optional<std::vector<PackageCodeDetails>>> SelfGuideTourService::GetCodeDetails(int packageItemId) {
  return RestService::Instance->Value<std::optional<std::vector<PackageCodeDetails>>>(
      fmt::format("/guided-tour/code-details?user_package_item_id={}", packageItemId),
      {.Cache = LineService::Instance->CachedWharfState, .KeptAnywhere = true});
}

Task<SharedList<MiddlePackage>> SelfGuideTourService::GetMiddlePacakge(int goodId) {
  return AskList<MiddlePackage>(
      fmt::format("/guided-tour/get-middle-package-tour-detail?travel_package_id={}", goodId),
      {.Cache = true});
}

Task<SharedMaster> SelfGuideTourService::GetMasetInfo(int talentId) {
  return RestService::Instance->Value<SharedMaster>(fmt::format("/talent/detail?id={}", talentId),
                                                    {.Cache = true});
}

// No longer offered

Task<SharedPackageInfo> SelfGuideTourService::GetPackageTourInfo(int) {
  return Removed<SharedPackageInfo>("guided-tour/package-tour-info");
}
Task<int> SelfGuideTourService::GetPackageStock(int) { return Removed<int>("guided-tour/package-tour-info"); }
Task<std::shared_ptr<MiddlePackageOrder>> SelfGuideTourService::PlaceOrder(std::vector<ShoopingCart>,
                                                                           std::vector<TicketCart>) {
  return Removed<std::shared_ptr<MiddlePackageOrder>>("guided-tour/place-order");
}
Task<SharedList<MiddlePackageTicket>> SelfGuideTourService::GetMiddlePackageTickets(int) {
  return Removed<SharedList<MiddlePackageTicket>>("guided-tour/place-list");
}
Task<SharedList<ReceivePackageDto>> SelfGuideTourService::GetReceivePackages(PackageTag, int, int) {
  return Removed<SharedList<ReceivePackageDto>>("guided-tour/my-packages");
}
Task<std::shared_ptr<SaleCodeDto>> SelfGuideTourService::GetSaleCode(int) {
  return Removed<std::shared_ptr<SaleCodeDto>>("exchange/order-to-exchange");
}
Task<std::shared_ptr<OtherPackageDto>> SelfGuideTourService::GetOtherPackageTour(bool) {
  return Removed<std::shared_ptr<OtherPackageDto>>("guided-tour/other-packages");
}
Task<std::optional<std::vector<ConditionData>>> SelfGuideTourService::GetPackageCondition() {
  return Removed<std::optional<std::vector<ConditionData>>>("guided-tour/condition");
}
Task<SharedList<CategoryInfo>> SelfGuideTourService::GetCategorys(int) {
  return Removed<SharedList<CategoryInfo>>("index/category");
}
Task<SharedList<TravelPackage>> SelfGuideTourService::GetTravelPackages() {
  return Removed<SharedList<TravelPackage>>("my/travel-packages");
}
Task<bool> SelfGuideTourService::SubmitBussinessRequire(std::string, std::string, std::string, int,
                                                        std::string) {
  return Removed<bool>("goods/demands-save");
}
Task<SharedList<MyTicketDto>> SelfGuideTourService::GetMyTicketList(TicketUsingType, int, int) {
  return Removed<SharedList<MyTicketDto>>("ticket/get-user-tickets");
}

}  // namespace citywalk
