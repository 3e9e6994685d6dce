#include "app/town/area/explore_event_service.hpp"

#include "app/town/lines/line_service.hpp"
#include "framework/settings/setting_service.hpp"
#include "net/rest_service.hpp"
#include "records/lookup.hpp"

namespace citywalk {
HOST_COMPONENT(ExploreEventService);

namespace {

// A find is told without a network, too.
RestOptions Of(int exploreId, bool isNew) {
  return {.Parameters = {{"explore_id", std::to_string(exploreId)}}, .New = isNew, .Aside = true};
}

}  // namespace

// Of what only one of the players can find the server knows who was first.
Task<std::optional<bool>> ExploreEventService::CompleteExplore(int exploreId) {
  LineService& lines = *LineService::Instance;
  std::string url = fmt::format("/event/explore-event?explore={}&user_line_id={}", exploreId,
                                SettingService::Instance->ChooseUserLineId());
  if (!lines.IsFoundOnce(exploreId)) co_return co_await lines.SetFound(url);
  auto answer = co_await RestService::Instance->HttpGet<JsonValue>(
      url, {.Changes = true, .Repeats = true, .Failed = "还没收下，有网络后请再找一次"});
  co_return answer ? std::optional(answer->status) : std::nullopt;
}

Task<std::shared_ptr<ExploreEventDto>> ExploreEventService::GetExploreEventByExploreId(int exploreId) {
  return RestService::Instance->Value<std::shared_ptr<ExploreEventDto>>("/explore/get-explore-event",
                                                                        Of(exploreId, false));
}

Task<std::shared_ptr<ExploreRoleDto>> ExploreEventService::GetExploreRoleByExploreId(int exploreId,
                                                                                     bool refresh) {
  if (refresh || !roles_.contains(exploreId)) {
    auto answer = co_await RestService::Instance->HttpGet<std::shared_ptr<ExploreRoleDto>>(
        "/explore/get-explore-role-info", Of(exploreId, true));
    if (answer && answer->status) roles_[exploreId] = answer->data ? *answer->data : nullptr;
  }
  co_return Lookup(roles_, exploreId);
}

Task<SharedList<ExploreRoleDialogDto>> ExploreEventService::GetExploreRoleDialogByExploreId(int exploreId) {
  RestOptions options = Of(exploreId, true);
  options.Cache = true;
  return AskList<ExploreRoleDialogDto>("/explore/get-explore-role-dialog", options);
}

}  // namespace citywalk
