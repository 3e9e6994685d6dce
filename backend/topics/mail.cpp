#include "backend/topics/wallet.hpp"

namespace citywalk::backend {
namespace {

void Claim(Call& call, json::object& mail) {
  for (auto* now : {"is_read", "is_get"}) mail[now] = true;
  Give(call, mail["awards"]);
}

const Requests mail{
    {"/mail/get-mail-list",
     [](Call& call) {
       ThankForFriends(call);
       json::array mails = call.Mine("mails").as_array();
       if (call.Has("unread")) RemoveIf(mails, [](auto& mail) { return mail.at("is_read") == true; });
       return mails;
     }},
    {"/mail/get-mail-info",
     [](Call& call) {
       auto& mail = Find(call.Mine("mails"), "id", call["id"]);
       mail["is_read"] = true;
       return mail;
     }},
    {"/mail/get-mail-award",
     [](Call& call) {
       auto& mail = Find(call.Mine("mails"), "id", call["id"]);
       if (mail["is_get"] == true) throw Refused{"奖励已领取"};
       Claim(call, mail);
     }},
    {"/mail/get-all-mail-award",
     [](Call& call) {
       std::vector<std::string> came;
       for (auto& mail : call.Mine("mails").as_array()) {
         if (mail.at("is_get") == true) continue;
         Claim(call, mail.as_object());
         for (auto& award : mail.at("awards").as_array())
           came.push_back(Text(award.at("name")) +
                          (award.at("num") == 1 ? "" : " ×" + Text(award.at("num"))));
       }
       call.Message = came.empty() ? "没有新的奖励" : fmt::format("收到了：{}", fmt::join(came, "、"));
     }},
    {"/mail/clear-all-mail", [](Call& call) { call.Mine("mails").as_array().clear(); }},
};

}  // namespace
}  // namespace citywalk::backend
