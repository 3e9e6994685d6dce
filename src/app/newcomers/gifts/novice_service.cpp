#include "app/newcomers/gifts/novice_service.hpp"

#include "app/account/user_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"
#include "net/rest_service.hpp"
#include "net/version_service.hpp"

namespace citywalk {
HOST_COMPONENT(NoviceService);

Task<std::optional<NoviceData>> NoviceService::GetNoviceDatas() {
  return RestService::Instance->Value<std::optional<NoviceData>>("/activity/get-novice-benefits",
                                                                 {.New = false});
}

Task<SharedBenefit> NoviceService::GetNewcomerBenefit(int activityType) {
  auto benefits = co_await GetNoviceDatas();
  if (!benefits) co_return nullptr;
  auto found =
      std::ranges::find(benefits->child, activityType, [](auto& child) { return child->activity_type; });
  co_return found == benefits->child.end() ? nullptr : *found;
}

Task<bool> NoviceService::claim(const char* path) {
  bool granted = co_await RestService::Instance->Posted(path, "", {.New = false});
  Core::Instance->PostNotification(NotificationName::Award_Refresh);  // given, though the answer may be lost
  co_return granted;
}

void NoviceService::OpenPackageGuide() {
  bool due = !SettingService::Instance->IsGuideComplete(GuideType::Hint) && UserService::Instance->LoginNow &&
             VersionService::IOSFuncEnable;
  if (due) GuiManager::Instance->Open("PackageGuideGui");
}

}  // namespace citywalk
