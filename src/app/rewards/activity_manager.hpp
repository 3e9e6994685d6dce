#pragma once
#include <deque>
#include <map>

#include "app/rewards/activity_data.hpp"
#include "framework/base_manager.hpp"

namespace citywalk {

// Queues the gifts that the server pushes and shows them once the main screen is ready.
class ActivityManager : public BaseManager<ActivityManager> {
 public:
  void AddActivity(const ActivityData& activity);  // of the two known kinds; others are left out
  const ActivityData* GetActivity(const std::string& activityType) const;  // the first of this kind
  void RemoveActivity(const std::string& activityType);
  void Clear();
  const std::deque<ActivityData>& Activitys() const { return Activitys_; }

  std::function<bool()> HadHeadImg = [] { return true; };  // the profile has a picture

  void OnCreate() override { activityShowMap_[ActivityType::PackageReserve] = false; }
  void OnUpdate() override;

 private:
  bool ready() const;

  std::deque<ActivityData> Activitys_;
  std::map<std::string, bool> activityShowMap_;  // whether the popup came since the last change of this kind
};

}  // namespace citywalk
