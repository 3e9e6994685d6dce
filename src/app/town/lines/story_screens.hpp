#pragma once
#include <functional>
#include <string>

#include "app/town/records/story_messages.hpp"
#include "host/base/event.hpp"

namespace citywalk {

// What a player is told before the common vote: somebody asks whether they are ready, or, as they are, how
// many others are.
enum class VoteTip { Asked = 1, Waits };

// What the story's messages do to its screens. Each screen fills its part while it exists; without it nothing
// happens.
struct StoryScreens {
  Event<> Reconnected;  // what was under way on a page has ended meanwhile

  // The choice of roles, RoleSelectGui
  std::function<bool()> WaitsForFriends = [] { return false; }, ShowsRoles = WaitsForFriends;
  std::function<int()> ShownRole = [] { return 0; };  // its id
  Callback<std::string> CloseReleSelectGui;           // the reason
  Callback<const BJoinRoomDto&> RefreshRoleTip;
  Callback<> RoomIsFull;
  Callback<> RoleSelectOk, RefreshReRoleSelect;         // somebody takes a role, or gives it up
  Callback<int> RefreshRoleLeave, RefreshRoleExitRoom;  // a user

  // The common judgement, RoleJudgeGui
  Callback<VoteTip, int> TipState;  // and the user who asks
  Callback<int> ToTicketPage;
  Callback<> ToJudgePage;
};

inline StoryScreens& storyScreens() {
  static StoryScreens screens;
  return screens;
}

// The visitor, too, when another player was quicker
bool TellIfTaken(int explorePoint);

}  // namespace citywalk
