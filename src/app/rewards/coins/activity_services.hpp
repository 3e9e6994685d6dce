#pragma once
#include "framework/kernel/service_manager.hpp"
#include "records/levels.hpp"

namespace citywalk {

enum class ShareType { Collect = 1, Figure, Activity };

using ShareAward = TaskAward;  // type 0: coins
struct ShareAwardDto {
  std::vector<ShareAward> awards;
  bool status = false;  // there is something to get today
};
BOOST_DESCRIBE_STRUCT(ShareAwardDto, (), (awards, status))

// What sharing earns; the awards come by mail.
class ActivityShareService : public ServiceBase {
 public:
  inline static Ref<ActivityShareService> Instance;
  Task<std::optional<ShareAwardDto>> GetShareAppAward();
  Task<std::optional<ShareAwardDto>> GetShareCollectAward();
  Task<bool> GetCompleteShare(ShareType type);
};

// The same for inviting friends.
class ActivityInviteService : public ServiceBase {
 public:
  inline static Ref<ActivityInviteService> Instance;
  Task<std::optional<ShareAwardDto>> GetInviteAward();
  Task<bool> SetActivityInviteComplete();
};

}  // namespace citywalk
