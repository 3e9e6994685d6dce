#include "backend/topics/wallet.hpp"
#include "backend/topics/written.hpp"
#include "host/base/utf16.hpp"

namespace citywalk::backend {

const Requests user{
    {"/user/info", MineOf("user/info")},
    {"/user/set-nickname",
     [](Call& call) {
       if (!call.Has("nickname")) throw Refused{"昵称不能为空"};
       if (Utf16Length(call["nickname"]) > 12) throw Refused{"昵称不能超过12个字符"};
       auto& profile = call.Mine("user/info");
       int changes = Number(profile.at("is_change_nickname"));
       if (changes > 0) PayFor(call, "1");
       profile.at("is_change_nickname") = changes + 1;
       profile.at("nickname") = call["nickname"];
       SignWritten(call, profile);
     }},
    {"/user/set-signature", [](Call& call) { call.Mine("user/info").at("signature") = call["signature"]; }},
    {"/user/set-headimg",
     [](Call& call) {
       auto* picture = call.Data("user/headimgs").at("result").as_object().if_contains(call["headimg"]);
       if (!picture) throw Refused{"头像不存在"};
       auto& profile = call.Mine("user/info");
       profile.at("headimg") = *picture;
       profile.at("person_id") = call.Number("headimg");
       SignWritten(call, profile);
     }},

    {"/gold/get-gold-spend", OneOf("gold/spend", "id")},
    {"/level/get-user-level-data", MineOf("level/get-user-level-data")},
    {"/task/get-task-list", MineOf("task/get-task-list")},
    {"/task/get-task-award",
     [](Call& call) {
       auto& task = Find(call.Mine("task/get-task-list"), "id", call["id"]);
       if (task["is_complete"] != true) throw Refused{"任务还没有完成"};
       if (task["is_get"] == true) throw Refused{"奖励已领取"};
       task["is_get"] = true;
       Give(call, task["awards"]);
     }},
};

}  // namespace citywalk::backend
