#include "backend/requests.hpp"

namespace citywalk::backend {
namespace {

std::string Today(const Call& call) { return call.Date().substr(0, 10); }

bool RewardedToday(Call& call, std::string_view kind) {
  auto* day = call.Mine("activity/shared").as_object().if_contains(kind);
  return day && Text(*day) == Today(call);
}

json::object Offer(Call& call, std::string_view kind) {
  return {{"awards", call.Data("activity/awards").at(kind)},
          {"status", call.User() != 0 && !RewardedToday(call, kind)}};
}

// By mail, once a day
void Reward(Call& call, std::string_view kind) {
  if (RewardedToday(call, kind)) throw Refused{"今天的奖励已经领过了"};
  call.Mine("activity/shared").as_object()[kind] = Today(call);
  auto& mails = call.Mine("mails").as_array();
  mails.insert(mails.begin(), json::object{{"id", fmt::format("{}-{}", kind, Today(call))},
                                           {"title", "谢谢您的分享"},
                                           {"type", 1},
                                           {"content", "好风景就该让更多人看见。\n一点心意，请收下。"},
                                           {"awards", call.Data("activity/awards").at(kind)},
                                           {"send_time", call.Date()},
                                           {"expiry_time", call.Date(30)},
                                           {"is_get", false},
                                           {"is_read", false}});
}

const Requests activities{
    {"/activity/get-activity-share", [](Call& call) { return Offer(call, "share"); }},
    {"/activity/get-collect-share", [](Call& call) { return Offer(call, "collect"); }},
    {"/activity/get-activity-invite", [](Call& call) { return Offer(call, "invite"); }},
    {"/event/share-event",
     [](Call& call) {
       constexpr int kActivity = 3;
       Reward(call, call.Number("type") == kActivity ? "share" : "collect");
     }},
    {"/event/invite-event", [](Call& call) { Reward(call, "invite"); }},
};

}  // namespace
}  // namespace citywalk::backend
