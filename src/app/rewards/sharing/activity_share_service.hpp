#pragma once
#include "framework/kernel/service_manager.hpp"
#include "records/levels.hpp"

namespace citywalk {

enum class ShareType { Collect = 1, Figure, Activity };

using ShareAward = TaskAward;  // of the type 0: coins

// What spreading the app earns.
struct ShareAwardDto {
  std::vector<ShareAward> awards;
  bool status = false;  // it's still rewarded today
};
BOOST_DESCRIBE_STRUCT(ShareAwardDto, (), (awards, status))

// Rewards for sharing.
class ActivityShareService : public ServiceBase {
 public:
  inline static Ref<ActivityShareService> Instance;

  Task<std::optional<ShareAwardDto>> GetShareAppAward();
  Task<std::optional<ShareAwardDto>> GetShareCollectAward();
  Task<bool> GetCompleteShare(ShareType type);  // tells of one; the reward comes by mail
  Task<bool> GetCompletePhoto();                // the same of a photo with a figure
  Task<JsonValue> GetNewYearDisCount();         // as the server writes it
};

// And for inviting friends.
class ActivityInviteService : public ServiceBase {
 public:
  inline static Ref<ActivityInviteService> Instance;

  Task<std::optional<ShareAwardDto>> GetInviteAward();
  Task<bool> SetActivityInviteComplete();
};

}  // namespace citywalk
