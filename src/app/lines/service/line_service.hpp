#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "app/story/room/story_messages.hpp"
#include "framework/kernel/service_manager.hpp"
#include "host/data/json.hpp"

namespace citywalk {

// A point of a line where something is to be found.
struct ExploreDto {
  int id = 0;
  int trigger_times = 0;  // how many players may find it
  bool is_complete = false;
};
BOOST_DESCRIBE_STRUCT(ExploreDto, (), (id, trigger_times, is_complete))

struct LineInfo {
  int is_clue = 0;  // 1: there are clues to collect
};
BOOST_DESCRIBE_STRUCT(LineInfo, (), (is_clue))

struct TimesData {
  std::vector<int> lightUpUids;
  int leftTimes = 0;
};

// The visitor's lines. Here is what several players of one story share: their room, roles, votes and trade.
// It outlives the screens that show it and a lost connection.
class LineService : public ServiceBase {
 public:
  inline static Ref<LineService> Instance;

  int GetChooseUserLineId() const;
  bool IsMe(int uid) const;
  std::function<int()> UserId = [] { return 0; };  // of whoever is logged in

  std::shared_ptr<LineInfo> MapLine;  // that is open; none without one
  bool IsMutiPlay = false;            // it is played by several

  // The room
  std::string strRoom;      // empty without one
  std::string userHasRoom;  // held open for a line of the user
  int roomUserLineId = 0;
  int reSocketState = 0;  // 1: the server offers to resume, 2: resumed
  void DoResumeProcess(const JsonValue& data);

  // Roles
  int RoleId = 0;                                                     // 0: none
  std::map<int, int> dictRoleSelect, dictRoleSelectT, dictRoleArray;  // user to role, back, role to place

  // Votes. Of the ticket: 0 page closed, 1 open, 3 ready to vote
  std::map<int, int> dictRoleJudge, dictRoleTicket;
  void BOpenTicket(const ProtoBOpenTicket& bpd) { dictRoleTicket[bpd.uid] = 1; }
  void BCloseTicket(const ProtoBOpenTicket& bpd) { dictRoleTicket[bpd.uid] = 0; }
  void BAnswerPoll(const ProtoBAnswerPoll& bpd);
  void BRoleJudge(const ProtoBRoleJudge& bpd);

  // Points to explore
  std::map<int, std::shared_ptr<ExploreDto>> dictAr, dictAllAr;
  std::map<int, TimesData> dictArTimes;  // how often each may still be found
  bool RefreshPoint = false;
  std::function<Task<>()> FetchFigures;  // the user's clue cards anew

  // Trade of clues
  std::string TradeRoom;
  int TradeCipher = 0, TradeUid = -1;
  int TradeEid = -1, TradeMid = -1, TradeNum = 0;  // what the partner offers
  void SetTradeCipher(std::string room, int uid);
  void SetTradeFigure(int eid, int mid, int num);
  void ResetTradeState();
};

}  // namespace citywalk
