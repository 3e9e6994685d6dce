#include "backend/requests.hpp"

namespace citywalk::backend {
namespace {

constexpr const char *kMine = "ticket/mine", *kTravellers = "realname/list";

json::object PlaceTickets(Call& call) {
  json::object place = Find(call.Data("ticket/places"), "id", call["place_id"]);
  for (auto& ticket : place.at("ticket").as_array()) {
    ticket.as_object()["order_start_date"] = call.Date(1).substr(0, 10);
    ticket.as_object()["order_end_date"] = call.Date(60).substr(0, 10);
  }
  return place;
}

// Papers stay with the user who entered them.
json::value SaveTraveller(Call& call) {
  auto& mine = call.Mine(kTravellers);
  json::object traveller = call.Sent();
  if (call.Number("id") > 0) return Find(call.Mine(kTravellers), "id", call["id"]) = traveller;
  traveller["id"] = NextId(mine);
  mine.as_array().push_back(traveller);
  return traveller;
}

const Requests tickets{
    {"/ticket/place-list", [](Call& call) { return call.Page(call.Data("ticket/places")); }},
    {"/ticket/place-detail", PlaceTickets},
    {"/ticket/get-user-ticket-info", OneOfMine(kMine, "id")},
    {"/ticket/refund-order",
     [](Call& call) {
       auto& ticket = Find(call.Mine(kMine), "id", call["id"]);
       if (ticket.at("is_can_cancel") != true) throw Refused{"这张门票不能退"};
       ticket["is_can_cancel"] = false;
       ticket["status"] = 4;
     }},
    {"/ticket/place-order", [](Call&) -> json::value { throw Refused{"门票暂未开售"}; }},

    {"/realname/list", MineOf(kTravellers)},
    {"/realname/info", OneOfMine(kTravellers, "id")},
    {"/realname/save", SaveTraveller},
    {"/realname/del",
     [](Call& call) {
       RemoveIf(call.Mine(kTravellers).as_array(),
                [&](auto& each) { return Text(each.at("id")) == call["id"]; });
     }},
};

}  // namespace
}  // namespace citywalk::backend
