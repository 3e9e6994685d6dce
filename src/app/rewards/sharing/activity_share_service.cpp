#include "app/rewards/sharing/activity_share_service.hpp"

#include "net/rest_service.hpp"

namespace citywalk {
HOST_COMPONENT(ActivityShareService);
HOST_COMPONENT(ActivityInviteService);

namespace {

const RestOptions kOldApi{.New = false};

Task<std::optional<ShareAwardDto>> Award(const char* path) {
  return RestService::Instance->Value<std::optional<ShareAwardDto>>(path, kOldApi);
}

}  // namespace

Task<std::optional<ShareAwardDto>> ActivityShareService::GetShareAppAward() {
  return Award("/activity/get-activity-share");
}
Task<std::optional<ShareAwardDto>> ActivityShareService::GetShareCollectAward() {
  return Award("/activity/get-collect-share");
}
Task<bool> ActivityShareService::GetCompleteShare(ShareType type) {
  return RestService::Instance->Done(
      "/event/share-event", {.Parameters = {{"type", std::to_string(static_cast<int>(type))}}, .New = false});
}

Task<bool> ActivityShareService::GetCompletePhoto() {
  return RestService::Instance->Done("/event/ar-photo", kOldApi);
}
Task<JsonValue> ActivityShareService::GetNewYearDisCount() {
  return RestService::Instance->Value<JsonValue>("/activity/get-new-year-discount", kOldApi);
}

Task<std::optional<ShareAwardDto>> ActivityInviteService::GetInviteAward() {
  return Award("/activity/get-activity-invite");
}
Task<bool> ActivityInviteService::SetActivityInviteComplete() {
  return RestService::Instance->Done("/event/invite-event", kOldApi);
}

}  // namespace citywalk
