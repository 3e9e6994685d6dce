#pragma once
#include "backend/requests.hpp"

// What other topics give to a user and take.
namespace citywalk::backend {

void AddGold(Call& call, int amount);                 // refuses when there isn't enough to take
void PayFor(Call& call, std::string_view use);        // by its id in data/gold/spend.json
void GiveVoucher(Call& call, std::string_view kind);  // by its id in data/awards/kinds.json
// The user's records of a file, without those whose goods the town has taken out; `goods` leads to their id
json::array StillSold(Call& call, const char* file, const char* goods);
bool HasOpenPurchases(Call& call);  // bought, and still to be used or refunded: what was given doesn't count
void Give(Call& call, const json::value& awards);  // a list as mails and tasks have it: vouchers and gold
// Awards that the user still has to take, within so many days
void SendMail(Call& call, std::string_view title, std::string_view content, const json::value& awards,
              int days);
void ThankForFriends(Call& call);                   // by mail, once somebody came whom the user had invited
void CountDeed(Call& call, std::string_view deed);  // "station", "comment" or "share", for tasks and levels

}  // namespace citywalk::backend
