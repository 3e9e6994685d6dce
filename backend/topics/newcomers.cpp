#include "backend/topics/wallet.hpp"

namespace citywalk::backend {
namespace {

json::object Benefits(Call& call) {
  json::object benefits = call.Data("activity/benefits").as_object();
  for (auto& each : benefits["child"].as_array())
    each.as_object()["received"] =
        call.User() && call.Mine("activity/received").as_object().contains(Text(each.at("id"))) ? 1 : 0;
  return benefits;
}

// Its coupons go to the user's vouchers.
void Claim(Call& call, std::string_view kind) {
  auto& benefit = Find(call.Data("activity/benefits").at("child"), "activity_type", kind);
  if (!call.Mine("activity/received").as_object().emplace(Text(benefit.at("id")), true).second)
    throw Refused{"福利已领取"};
  for (auto& award : benefit.at("awards_list").as_array()) GiveVoucher(call, Text(award.at("id")));
}

const Requests newcomers{
    {"/activity/get-novice-benefits", Benefits},
    {"/activity/novice-get-coupons", [](Call& call) { Claim(call, "3"); }},
    {"/activity/novice-smart-wizard", [](Call& call) { Claim(call, "2"); }},
};

}  // namespace
}  // namespace citywalk::backend
