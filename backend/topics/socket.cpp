#include "backend/modes.hpp"

namespace citywalk::backend {
namespace {

const json::array& Fellows(const Frame& frame) { return frame.File("story/fellows").as_array(); }

// What the user has done comes back to all who play.
void Echo(Frame& frame, std::string_view mode, std::initializer_list<std::string_view> fields = {}) {
  json::object data{{"uid", frame.User}};
  for (auto name : fields) data[name] = frame[name];
  frame.Answer(mode, std::move(data));
}

// The fellow players do the same a moment later.
void Follow(Frame& frame, std::string_view mode, const json::object& what = {}) {
  for (auto& fellow : Fellows(frame)) {
    json::object data = what;
    data["uid"] = fellow.at("uid");
    frame.Answer(mode, std::move(data));
  }
}

// The room is full at once.
void JoinRoom(Frame& frame) {
  json::array users{{{"uid", frame.User}, {"nickname", "我"}, {"avatar", ""}}};
  for (auto& fellow : Fellows(frame))
    users.push_back(
        {{"uid", fellow.at("uid")}, {"nickname", fellow.at("nickname")}, {"avatar", fellow.at("avatar")}});
  frame.Answer("re-cipher-room", {{"room", frame["cipher"]},
                                  {"tline_id", frame["tline_id"]},
                                  {"left_num", 0},
                                  {"left_time", 120},
                                  {"users", std::move(users)}});
}

void TakeRole(Frame& frame) {
  Echo(frame, "brole_select", {"rid"});
  for (auto& fellow : Fellows(frame))
    if (fellow.at("rid") != frame["rid"])
      frame.Answer("brole_select", {{"uid", fellow.at("uid")}, {"rid", fellow.at("rid")}});
}

void Judge(Frame& frame) {
  frame.Module = "poll";
  Echo(frame, "brolejudge", {"rid"});
  Follow(frame, "brolejudge", {{"rid", frame["rid"]}});
}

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

// The first fellow has typed the same cipher.
void Meet(Frame& frame) {
  frame.Answer("re-cipher-exchange", {{"uids", {frame.User, Fellows(frame).at(0).at("uid")}},
                                      {"tmp_room", fmt::format("trade-{}", json::serialize(frame["cipher"]))},
                                      {"ready", 1}});
}

void Offer(Frame& frame) {
  Echo(frame, "re-select-item", {"eid", "mid", "num"});
  auto& partner = Fellows(frame).at(0);
  json::object offer = partner.at("offer").as_object();
  offer["uid"] = partner.at("uid");
  frame.Answer("re-select-item", std::move(offer));
}

const Modes channel{
    {"", "heart", [](Frame& frame) { frame.Answer("heart"); }},
    {"", "place", Place},
};

const Modes room{
    {"room", "room_check", [](Frame& frame) { frame.Answer("b_room_check"); }},
    {"room", "resume", [](Frame& frame) { frame.Answer("b_resume"); }},
    {"room", "cipher-room", JoinRoom},
    {"room", "role_select", TakeRole},
    {"room", "role_reselect", [](Frame& frame) { Echo(frame, "brole_reselect", {"rid"}); }},
    {"room", "leave-room", [](Frame& frame) { Echo(frame, "re-leave-room"); }},
    {"room", "dismiss-room", [](Frame& frame) { Echo(frame, "re-dismiss-room"); }},
    {"room", "tmp-leave-room", [](Frame& frame) { Echo(frame, "re-tmp-leave-room"); }},
    {"room", "rolejudge", Judge},
};

const Modes poll{
    {"poll", "openticket",
     [](Frame& frame) {
       Echo(frame, "bopenticket");
       Follow(frame, "bopenticket");
     }},
    {"poll", "closeticket", [](Frame& frame) { Echo(frame, "bcloseticket"); }},
    {"poll", "startpoll",
     [](Frame& frame) {
       Echo(frame, "bstartpoll");
       Follow(frame, "banswer_poll", {{"answer", 1}});
     }},
    {"poll", "answer_poll", [](Frame& frame) { Echo(frame, "banswer_poll", {"answer"}); }},
};

const Modes map{{"map", "etrigger", [](Frame& frame) { Echo(frame, "betrigger", {"eid"}); }}};

const Modes trade{
    {"trade", "cipher-exchange", Meet},
    {"trade", "select-item", Offer},
    {"trade", "reselect-item", [](Frame& frame) { Echo(frame, "re-reselect-item"); }},
    {"trade", "confirm-item", [](Frame& frame) { Echo(frame, "re-confirm-item"); }},
    {"trade", "cancel-trade", [](Frame& frame) { Echo(frame, "re-cancel-trade"); }},
};

}  // namespace
}  // namespace citywalk::backend
