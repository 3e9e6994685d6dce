#include "backend/modes.hpp"
#include "backend/requests.hpp"

namespace citywalk::backend {
namespace {

constexpr int kMatchSeconds = 120;
constexpr double kMoment = 1.5;  // that a fellow player takes

const json::array& Fellows(const Frame& frame) { return frame.File("story/fellows").as_array(); }

// The user's room: {"room", "tline_id", "uline_id", "joined": fellows, "roles": {uid: rid}, "lit": [eid],
// "poll"}
json::object& Room(Frame& frame) { return frame.Mine("story/room"); }
bool IsIn(Frame& frame) { return frame.User && Room(frame).contains("room"); }

json::object& Roles(Frame& frame) { return Room(frame)["roles"].as_object(); }
std::string Uid(const json::value& uid) { return Text(uid); }

// What the user has done comes back to all who play.
void Echo(Frame& frame, std::string_view mode, std::initializer_list<std::string_view> fields = {}) {
  json::object data{{"uid", frame.User}};
  for (auto name : fields) data[name] = frame[name];
  frame.Answer(mode, std::move(data));
}

// The fellow players do the same, one after the other.
void Follow(Frame& frame, std::string_view mode, json::object what = {}) {
  double wait = 0;
  for (auto& fellow : Fellows(frame)) {
    what["uid"] = fellow.at("uid");
    frame.Later(wait += kMoment, [mode = std::string(mode), what](Frame& later) {
      if (IsIn(later)) later.Answer(mode, what);
    });
  }
}

// Matching: the fellows type the same cipher

void TellWhoIsIn(Frame& frame) {
  auto& fellows = Fellows(frame);
  size_t joined = Room(frame)["joined"].to_number<size_t>();
  auto& me = frame.Mine("user/info");
  json::array users{{{"uid", frame.User}, {"nickname", me["nickname"]}, {"avatar", me["headimg"]}}};
  for (size_t i = 0; i < joined; ++i)
    users.push_back({{"uid", fellows[i].at("uid")},
                     {"nickname", fellows[i].at("nickname")},
                     {"avatar", fellows[i].at("avatar")}});
  frame.Answer("re-cipher-room", {{"room", Room(frame)["room"]},
                                  {"tline_id", Room(frame)["tline_id"]},
                                  {"left_num", fellows.size() - joined},
                                  {"left_time", int(1000 * (kMatchSeconds - kMoment * double(joined)))},
                                  {"users", std::move(users)}});
}

void JoinRoom(Frame& frame) {
  Room(frame) = {{"room", frame["cipher"]},       {"tline_id", frame["tline_id"]},
                 {"uline_id", frame["uline_id"]}, {"joined", 0},
                 {"roles", json::object()},       {"lit", json::array()}};
  TellWhoIsIn(frame);
  for (size_t i = 1; i <= Fellows(frame).size(); ++i)
    frame.Later(kMoment * double(i), [i](Frame& later) {
      if (!IsIn(later) || Room(later)["room"] != later["cipher"]) return;
      Room(later)["joined"] = i;
      TellWhoIsIn(later);
    });
}

void Leave(Frame& frame, std::string_view answer) {
  Room(frame).clear();
  Echo(frame, answer);
}

// Roles: each fellow takes the one they like, or the first that is free

void TakeRole(Frame& frame, const json::value& uid, const json::value& rid) {
  Roles(frame)[Uid(uid)] = rid;
  frame.Answer("brole_select", {{"uid", uid}, {"rid", rid}});
}

bool IsTaken(Frame& frame, const json::value& rid) {
  return std::ranges::any_of(Roles(frame), [&](auto& role) { return Text(role.value()) == Text(rid); });
}

void TakeFreeRole(Frame& frame, const json::value& fellow) {
  if (!IsIn(frame) || Roles(frame).contains(Uid(fellow.at("uid")))) return;
  if (!IsTaken(frame, fellow.at("rid"))) return TakeRole(frame, fellow.at("uid"), fellow.at("rid"));
  for (int rid = 1; rid <= int(Fellows(frame).size()) + 1; ++rid)
    if (!IsTaken(frame, rid)) return TakeRole(frame, fellow.at("uid"), rid);
}

// Whoever didn't hear the answer may ask again.
void SelectRole(Frame& frame) {
  if (!IsIn(frame)) return;
  auto* own = Roles(frame).if_contains(std::to_string(frame.User));
  if (IsTaken(frame, frame["rid"]) && !(own && Text(*own) == Text(frame["rid"]))) return;
  TakeRole(frame, frame.User, frame["rid"]);
  double wait = 0;
  for (auto& fellow : Fellows(frame))
    frame.Later(wait += kMoment, [fellow](Frame& later) { TakeFreeRole(later, fellow); });
}

void ReselectRole(Frame& frame) {
  if (IsIn(frame)) Roles(frame).erase(std::to_string(frame.User));
  Echo(frame, "brole_reselect", {"rid"});
}

// Coming back: only to a story that has begun

bool IsPlaying(Frame& frame) { return IsIn(frame) && Roles(frame).contains(std::to_string(frame.User)); }

void CheckRoom(Frame& frame) {
  if (!IsPlaying(frame)) return frame.Answer("b_room_check");
  frame.Answer("b_room_check", {{"room", Room(frame)["room"]}, {"uline_id", Room(frame)["uline_id"]}});
}

void Resume(Frame& frame) {
  if (!IsPlaying(frame)) return frame.Answer("b_resume");
  json::array others, times;
  for (auto& fellow : Fellows(frame))
    if (auto* rid = Roles(frame).if_contains(Uid(fellow.at("uid"))))
      others.push_back({{"uid", fellow.at("uid")}, {"rid", *rid}});
  for (auto& eid : Room(frame)["lit"].as_array()) times.push_back({{"eid", eid}, {"times", 0}});
  frame.Answer("b_resume", {{"current_room_num", others.size() + 1},
                            {"rid", Roles(frame)[std::to_string(frame.User)]},
                            {"room", Room(frame)["room"]},
                            {"uline_id", Room(frame)["uline_id"]},
                            {"other_users", std::move(others)},
                            {"trigger_times", std::move(times)}});
}

// Votes

void StartPoll(Frame& frame) {
  Room(frame)["poll"] = true;
  Echo(frame, "bstartpoll");
  double wait = 0;
  for (auto& fellow : Fellows(frame))
    frame.Later(wait += kMoment, [uid = fellow.at("uid")](Frame& later) {
      if (IsIn(later) && Room(later).contains("poll"))
        later.Answer("banswer_poll", {{"uid", uid}, {"answer", 1}});
    });
}

// One refusal ends the poll.
void AnswerPoll(Frame& frame) {
  if (frame["answer"] == 0) Room(frame).erase("poll");
  Echo(frame, "banswer_poll", {"answer"});
}

void Judge(Frame& frame) {
  frame.Module = "poll";
  Echo(frame, "brolejudge", {"rid"});
  Follow(frame, "brolejudge", {{"rid", frame["rid"]}});
}

// On the map

void Place(Frame& frame) {
  auto* place = frame["location"].if_array();
  if (!place || place->size() != 3) return;
  frame.Module = "map";
  for (auto& fellow : Fellows(frame)) {
    auto& away = fellow.at("away").as_array();
    auto at = [&](int axis) {
      return place->at(axis).to_number<double>() + away.at(axis).to_number<double>();
    };
    frame.Answer("bplaces", {{"user_id", fellow.at("uid")}, {"location", {at(0), at(1), 0}}});
  }
}

void LightUp(Frame& frame) {
  if (IsIn(frame)) Room(frame)["lit"].as_array().push_back(frame["eid"]);
  Echo(frame, "betrigger", {"eid"});
}

// Trades, with the first fellow

void Meet(Frame& frame) {
  frame.Answer("re-cipher-exchange", {{"uids", {frame.User, Fellows(frame).at(0).at("uid")}},
                                      {"tmp_room", fmt::format("trade-{}", Text(frame["cipher"]))},
                                      {"ready", 1}});
}

void Offer(Frame& frame) {
  Echo(frame, "re-select-item", {"eid", "mid", "num"});
  frame.Later(kMoment, [](Frame& later) {
    auto& partner = Fellows(later).at(0);
    json::object offer = partner.at("offer").as_object();
    offer["uid"] = partner.at("uid");
    later.Answer("re-select-item", std::move(offer));
  });
}

// The cards change hands, and what the partner's card tells counts as found.
void Confirm(Frame& frame) {
  auto change = [&](const json::value& card, int number) {
    if (!card.is_int64() || card == 0) return;
    json::value& held = frame.Mine("figure/owned")[Text(card)];
    if (!held.is_object()) held = {{"number", 0}, {"is_check", false}};
    held.at("number") = std::max<std::int64_t>(0, held.at("number").as_int64() + number);
  };
  auto& offer = Fellows(frame).at(0).at("offer");
  change(frame["mid"], -1);
  change(offer.at("mid"), offer.at("num").to_number<int>());
  json::value& line = frame.Mine("line/progress")[Text(frame["uline_id"])];
  if (!line.is_object()) line.emplace_object();
  json::value& found = line.as_object()["found"];
  if (!found.is_array()) found.emplace_array();
  found.as_array().push_back(offer.at("eid"));
  Echo(frame, "re-confirm-item");
}

const Modes channel{
    {"", "heart", [](Frame& frame) { frame.Answer("heart"); }},
    {"", "place", Place},
};

const Modes room{
    {"room", "room_check", CheckRoom},
    {"room", "resume", Resume},
    {"room", "cipher-room", JoinRoom},
    {"room", "role_select", SelectRole},
    {"room", "role_reselect", ReselectRole},
    {"room", "leave-room", [](Frame& frame) { Leave(frame, "re-leave-room"); }},
    {"room", "dismiss-room", [](Frame& frame) { Leave(frame, "re-dismiss-room"); }},
    {"room", "tmp-leave-room", [](Frame& frame) { Echo(frame, "re-tmp-leave-room"); }},  // and comes back
    {"room", "rolejudge", Judge},
};

const Modes poll{
    {"poll", "openticket",
     [](Frame& frame) {
       Echo(frame, "bopenticket");
       Follow(frame, "bopenticket");
     }},
    {"poll", "closeticket", [](Frame& frame) { Echo(frame, "bcloseticket"); }},
    {"poll", "startpoll", StartPoll},
    {"poll", "answer_poll", AnswerPoll},
};

const Modes map{{"map", "etrigger", LightUp}};

const Modes trade{
    {"trade", "cipher-exchange", Meet},
    {"trade", "select-item", Offer},
    {"trade", "reselect-item", [](Frame& frame) { Echo(frame, "re-reselect-item"); }},
    {"trade", "confirm-item", Confirm},
    {"trade", "cancel-trade", [](Frame& frame) { Echo(frame, "re-cancel-trade"); }},
};

}  // namespace
}  // namespace citywalk::backend
