#pragma once
#include "net/socket_data_dto.hpp"

namespace citywalk {

// The story's part of the channel: hands received frames to the modules and sends for the screens.
class SocketModuleHelper {
 public:
  void DoProcessResult(const SocketDataDto& frame) const;
  void SendUnheard() const;  // once the channel is back
  // Whether the others can be; if not, the visitor is told.
  bool ReachesOrSays(const char* otherwise = "连接已断开，恢复后请再试一次") const;

  // The room
  void SendRoomRoomCheck() const;
  bool SendRoomResume() const;  // when there is a story to come back to
  void SendRoomLeaveRoom(int tlineId) const;
  void SendRoomDismissRoom() const;
  void SendRoomCipher(const std::string& cipher, int tlineId, int players) const;
  void SendRoomRoleSelect(int rid) const;
  void SendRoomReRoleSelect() const;
  void SendRoomTmpLeaveRoom() const;

  void SendPollOpenTicket() const;  // the user is ready to vote
  void SendPollCloseTicket() const;
  void SendPollStart() const;
  void SendPollAnswer(bool agree) const;
  void SendRoleJudge(int rid) const;
  void SendETrigger(int eid) const;  // a point was found for all

  // The trade of clues
  void SendTradeCipher(int cipher, int tlineId) const;
  void SendTradeCancel() const;
  void SendTradeSelectItem(int eid, int mid, int num) const;
  void SendTradeReSelectItem() const;
  void SendTradeConfirmItem(int eid, int num, int mid) const;
  void CompleteTrade() const;  // once both have agreed

  // Names that travel
  static constexpr const char* MODULE_ROOM = "room";
  static constexpr const char* MODULE_POLL = "poll";
  static constexpr const char* MODULE_MAP = "map";
  static constexpr const char* MODULE_TRADE = "trade";
  static constexpr const char* MODE_RESUME = "resume";
  static constexpr const char* MODE_CIPHER_ROOM = "cipher-room";
  static constexpr const char* MODE_LEAVE_ROOM = "leave-room";
  static constexpr const char* MODE_DISMISS_ROOM = "dismiss-room";
  static constexpr const char* MODE_ROLE_SELECT = "role_select";
  static constexpr const char* MODE_ROLE_RESELECT = "role_reselect";
  static constexpr const char* MODE_ROOM_CHECK = "room_check";
  static constexpr const char* MODE_TMP_LEAVE_ROOM = "tmp-leave-room";
  static constexpr const char* MODE_RE_CIPHER_ROOM = "re-cipher-room";
  static constexpr const char* MODE_RE_LEAVE_ROOM = "re-leave-room";
  static constexpr const char* MODE_RE_DISMISS_ROOM = "re-dismiss-room";
  static constexpr const char* MODE_BROLE_SELECT = "brole_select";
  static constexpr const char* MODE_BROLE_RESELECT = "brole_reselect";
  static constexpr const char* MODE_B_ROOM_CHECK = "b_room_check";
  static constexpr const char* MODE_RE_TMP_LEAVE_ROOM = "re-tmp-leave-room";
  static constexpr const char* MODE_B_BACKGAME = "b_backgame";
  static constexpr const char* MODE_START_POLL = "startpoll";
  static constexpr const char* MODE_ROLE_JUDGE = "rolejudge";
  static constexpr const char* MODE_B_OPEN_TICKET = "bopenticket";
  static constexpr const char* MODE_B_CLOSE_TICKET = "bcloseticket";
  static constexpr const char* MODE_B_START_POLL = "bstartpoll";
  static constexpr const char* MODE_B_ANSWER_POLL = "banswer_poll";
  static constexpr const char* MODE_B_ROLE_JUDGE = "brolejudge";
  static constexpr const char* MODE_ETRIGGER = "etrigger";
  static constexpr const char* MODE_PLACE = "place";
  static constexpr const char* MODE_B_PLACES = "bplaces";
  static constexpr const char* MODE_CIPHER_EXCHANGE = "cipher-exchange";
  static constexpr const char* MODE_SELECT_ITEM = "select-item";
  static constexpr const char* MODE_RESELECT_ITEM = "reselect-item";
  static constexpr const char* MODE_CONFIRM_ITEM = "confirm-item";
  static constexpr const char* MODE_CANCEL_TRADE = "cancel-trade";
  static constexpr const char* MODE_RE_CIPHER_EXCHANGE = "re-cipher-exchange";
  static constexpr const char* MODE_RE_SELECT_ITEM = "re-select-item";
  static constexpr const char* MODE_RE_RESELECT_ITEM = "re-reselect-item";
  static constexpr const char* MODE_RE_CONFIRM_ITEM = "re-confirm-item";
  static constexpr const char* MODE_RE_CANCEL_TRADE = "re-cancel-trade";
  static constexpr const char* MSG_SUCCESS = "SUCCESS";
  static constexpr const char* MODE_OPEN_TICKET = "openticket";
  static constexpr const char* MODE_CLOSE_TICKET = "closeticket";
  static constexpr const char* MODE_ANSWER_POLL = "answer_poll";
};

}  // namespace citywalk
