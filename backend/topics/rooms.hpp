#pragma once
#include "backend/modes.hpp"
#include "backend/requests.hpp"

namespace citywalk::backend {

// A room of the story for several, and of its members one:
//   {"id", "cipher", "tline_id", "size", "until": end of the matching, "begun": was full once, "begins": when
//   the story does, as all have their roles, "members", "lit": [eid], "finders": {eid: uid} of what there is
//   only once, "trades"}
//   {"uid", "nickname", "avatar", "uline_id", "rid": 0 before a role is chosen, "open": sees the page of the
//   vote, "waits": there since, unless somebody stands in, "votes": hasn't closed it since the last one
//   began, "closed": the line, "anew": began it again since, "lost": when the connection was, "place",
//   "went": when they were last on their way, "from" there}
// While somebody wants a vote there is "poll": {"by": uid, "at": when, "agreed": [uid]}, from its beginning
// "votes": {uid: rid} and "votes_end". A trade, by the name of its own room, is {"uids", "offers": {uid:
// offer}, "agreed": [uid]}.
json::object* RoomOf(Frame& frame);                            // the user's
json::object* RoomOf(Call& call, std::string_view user_line);  // in which they play this line
json::object* Member(json::object& room, const json::value& uid);
void TellAll(Frame& frame, json::object& room, std::string_view mode, const json::value& data,
             int but = 0);  // nor those who have closed the story
bool Has(const json::value& list, const json::value& wanted);

// The made-up fellows take part a moment later.
void FellowsHear(Frame& frame, double after = 1.5);
double KeptForFriends(Frame& frame, json::object& room);  // so many seconds
void FellowsWalkAlong(Frame& frame, json::object& room);
bool IsFellow(const Frame& frame, const json::value& uid);
bool HasGone(const Frame& frame, const json::object& member);  // not whose connection is just bad

}  // namespace citywalk::backend
