#include "app/lines/service/line_service.hpp"
#include "app/points/area/lbs_service.hpp"
#include "framework/kernel/core_settings.hpp"

namespace citywalk {

Task<std::shared_ptr<FigureSetmealDetailResultDto>> LBSService::GetSetMeal(CollectionType type, int packageId,
                                                                           int apitag) {
  LineService& lines = *LineService::Instance;
  bool several = lines.IsMutiPlay();
  RestOptions options{.New = true};
  if (type == CollectionType::JourneyCollection)
    options.Parameters["user_travel_package_id"] = std::to_string(packageId);
  else if (apitag == 0 || apitag == 1) {
    options.Parameters[apitag == 0 ? "user_line_id" : "tourism_line_id"] = std::to_string(packageId);
    if (several) options.Parameters["role_id"] = std::to_string(lines.RoleId);
  }
  bool other = several && CoreSettings::ReNetState != 0;
  auto set = co_await RestService::Instance->Value<std::shared_ptr<FigureSetmealDetailResultDto>>(
      other ? "/figure/mfigure-package-info" : "/figure/figure-package-info", options);
  if (set) LineService::Instance->arID = set->ar_figure_id;
  co_return set;
}

}  // namespace citywalk
