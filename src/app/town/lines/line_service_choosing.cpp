#include "app/town/lines/line_service.hpp"
#include "framework/settings/setting_service.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
Task<SharedList<WharfDto>> LineService::GetPackageWharfs(int packageId, int userTravelPackageId) {
  return AskList<WharfDto>(
      fmt::format("/line/package-start-point-list?user_travel_package_id={}&travel_package_id={}",
                  userTravelPackageId, packageId));
}

Task<bool> LineService::OnlyOneWhalf(int packageId, int userTravelPackageId) {
  auto wharfs = co_await GetPackageWharfs(packageId, userTravelPackageId);
  co_return wharfs && wharfs->size() == 1;
}

Task<> LineService::CutOverLine(int userLineId, int pointId) {
  return report(fmt::format("/line/my-line-cutover?user_line_id={}&start_point={}", userLineId, pointId));
}

Task<bool> LineService::CheckLineCustom(int userLineId) {
  auto support = co_await RestService::Instance->Value<LineSuportCustom>(
      fmt::format("/line/check-tourism-line-custom?user_line_id={}", userLineId), {.Cache = true});
  co_return support.is_support_custom;
}

// A refused one leaves the visitor on their line.
Task<bool> LineService::ChooseCustomLine(int userLineId, int tourismLineId) {
  return RestService::Instance->Done(
      fmt::format("/line/my-line-cutover-custom?user_line_id={}&tourism_line_id={}", userLineId,
                  tourismLineId),
      {.Repeats = true});
}

Task<std::shared_ptr<MapCustomLine>> LineService::GetMapCustomLineSites(int userLineId) {
  auto line = co_await RestService::Instance->Value<std::shared_ptr<MapCustomLine>>(
      fmt::format("/line/map-custom-line?user_line_id={}", userLineId), {.New = false});
  if (!line) co_return line;
  std::erase(line->sites, nullptr);
  for (auto& site : line->sites) site->IsChoose |= site->is_need;
  co_return line;
}

Task<bool> LineService::AddCustomLineSite(int userLineId, CustomSites sites) {
  if (sites.empty()) co_return false;
  std::vector<int> ids;
  for (auto& site : sites) ids.push_back(site->tourism_site_id);
  co_return co_await RestService::Instance->Done(
      fmt::format("/line/user-map-tourism-custom-line-add?user_line_id={}&tourism_site_id={}", userLineId,
                  fmt::join(ids, ",")),
      {.New = false});
}

// In the order in which the phone has planned it. The visitor may have changed it a moment ago.
Task<std::shared_ptr<LineInfoDto>> LineService::GetCustomLineInfo(int lineId, int userLineId) {
  auto line = co_await RestService::Instance->Value<std::shared_ptr<LineInfoDto>>(
      fmt::format("/line/custom-tourism-line-info?id={}&user_line_id={}", lineId, userLineId),
      {.New = false});
  if (!line) co_return line;
  std::erase(line->sites, nullptr);
  auto planned = [this](auto& site) { return lineSiteNameIndexDic.contains(site->id); };
  if (std::ranges::none_of(line->sites, planned)) co_return line;  // it isn't on the map
  std::erase_if(line->sites, std::not_fn(planned));
  std::ranges::sort(line->sites, {}, [this](auto& site) { return lineSiteNameIndexDic[site->id]; });
  co_return line;
}

Task<SharedList<TravelPackageRecomDto>> LineService::GetTravelPackageRecom() {
  return AskList<TravelPackageRecomDto>(kRecommended);
}

bool LineService::AnyRecommended(const SharedList<TravelPackageRecomDto>& packages) {
  return packages && std::ranges::any_of(*packages, [](auto& package) { return package->is_recom != 0; });
}

}  // namespace citywalk
