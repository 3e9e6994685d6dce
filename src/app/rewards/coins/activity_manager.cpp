#include "app/rewards/coins/activity_manager.hpp"

#include "app/account/user_info_service.hpp"
#include "framework/kernel/account.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(ActivityManager);

// The popup takes only these two kinds out of the queue: a third would open it again for ever.
void ActivityManager::AddActivity(const ActivityData& activity) {
  if (activity.type != ActivityType::FreeBuy && activity.type != ActivityType::PackageReserve) return;
  activityShowMap_[activity.type] = false;
  Activitys_.push_back(activity);
}

const ActivityData* ActivityManager::GetActivity(const std::string& activityType) const {
  auto found = std::ranges::find(Activitys_, activityType, &ActivityData::type);
  return found == Activitys_.end() ? nullptr : &*found;
}

void ActivityManager::RemoveActivity(const std::string& activityType) {
  auto found = std::ranges::find(Activitys_, activityType, &ActivityData::type);
  if (found != Activitys_.end()) Activitys_.erase(found);
  activityShowMap_[activityType] = false;
}

void ActivityManager::Clear() {
  for (auto& [type, shown] : activityShowMap_) shown = false;
  Activitys_.clear();
}

bool ActivityManager::HasMainGui() const {
  return GuiManager::Instance && GuiManager::Instance->GetGui("MainGui");
}

// Whoever comes to the map for the first time learns to use it first.
bool ActivityManager::IsMainGuideComplete() const {
  return SettingService::Instance->IsGuideComplete(GuideType::SwitchMap) &&
         !GuiManager::Instance->GetGuiOpen("GuideGui");
}

bool ActivityManager::IsUserInfoSetting() const {
  return !account().IsVisitor(false) && !UserInfoService::Instance->HadHeadImg();
}

void ActivityManager::OnUpdate() {
  if (Activitys_.empty() || !HasMainGui() || !IsMainGuideComplete() || IsUserInfoSetting()) return;
  if (std::ranges::all_of(activityShowMap_, [](auto& kind) { return kind.second; })) return;
  for (auto& [type, shown] : activityShowMap_) shown = true;
  GuiManager::Instance->Open("ActivityShowGui", {&Activitys()});
}

}  // namespace citywalk
