#include "app/rewards/coins/activity_services.hpp"

#include "net/rest_service.hpp"

namespace citywalk {
HOST_COMPONENT(ActivityShareService);
HOST_COMPONENT(ActivityInviteService);

namespace {

Task<std::optional<ShareAwardDto>> Award(const char* path) {
  return RestService::Instance->Value<std::optional<ShareAwardDto>>(path, {.New = false});
}

Task<bool> Tell(std::string path, RestParameters parameters = {}) {
  return RestService::Instance->Done(std::move(path),
                                     {.Parameters = std::move(parameters), .New = false, .Changes = true});
}

}  // namespace

Task<std::optional<ShareAwardDto>> ActivityShareService::GetShareAppAward() {
  return Award("/activity/get-activity-share");
}
Task<std::optional<ShareAwardDto>> ActivityShareService::GetShareCollectAward() {
  return Award("/activity/get-collect-share");
}
Task<bool> ActivityShareService::GetCompleteShare(ShareType type) {
  return Tell("/event/share-event", {{"type", std::to_string(static_cast<int>(type))}});
}

Task<std::optional<ShareAwardDto>> ActivityInviteService::GetInviteAward() {
  return Award("/activity/get-activity-invite");
}
Task<bool> ActivityInviteService::SetActivityInviteComplete() { return Tell("/event/invite-event"); }

}  // namespace citywalk
