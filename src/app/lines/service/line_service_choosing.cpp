#include "app/lines/service/line_service.hpp"
#include "framework/settings/setting_service.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
namespace {

Task<bool> Accepted(std::string url) {
  auto answer = co_await RestService::Instance->HttpGet<JsonValue>(url, {.New = true, .Changes = true});
  co_return answer && answer->status;
}

}  // namespace

Task<SharedList<WharfDto>> LineService::GetPackageWharfs(int packageId, int userTravelPackageId) {
  return AskList<WharfDto>(
      fmt::format("/line/package-start-point-list?user_travel_package_id={}&travel_package_id={}",
                  userTravelPackageId, packageId),
      {.Cache = true, .New = true});
}

Task<bool> LineService::OnlyOneWhalf(int packageId, int userTravelPackageId) {
  auto wharfs = co_await GetPackageWharfs(packageId, userTravelPackageId);
  co_return wharfs && wharfs->size() == 1;
}

Task<bool> LineService::CutOverLine(int userLineId, int pointId) {
  bool accepted = co_await Accepted(
      fmt::format("/line/my-line-cutover?user_line_id={}&start_point={}", userLineId, pointId));
  SettingService::Instance->SetIsCustomLine(false);
  ChooseLine(userLineId);
  co_return accepted;
}

Task<bool> LineService::CheckLineCustom(int userLineId) {
  auto support = co_await RestService::Instance->Value<LineSuportCustom>(
      fmt::format("/line/check-tourism-line-custom?user_line_id={}", userLineId),
      {.Cache = true, .New = true});
  co_return support.is_support_custom;
}

// A refused one leaves the visitor on their line.
Task<bool> LineService::ChooseCustomLine(int userLineId, int tourismLineId) {
  bool accepted = co_await Accepted(fmt::format(
      "/line/my-line-cutover-custom?user_line_id={}&tourism_line_id={}", userLineId, tourismLineId));
  if (accepted) {
    SettingService::Instance->SetIsCustomLine(true);
    ChooseLine(userLineId);
  }
  co_return accepted;
}

Task<SharedList<TravelPackageRecomDto>> LineService::GetTravelPackageRecom() {
  return AskList<TravelPackageRecomDto>("/line/travel-package-recom");
}

}  // namespace citywalk
