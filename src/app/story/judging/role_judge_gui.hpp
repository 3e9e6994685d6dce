#pragma once
#include "app/town/lines/travel_info.hpp"
#include "app/town/records/judge_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"
#include "ui/lists/loop_list.hpp"

namespace citywalk {

// Somebody by their head and name, with the story's own names.
class Voter : public Component {
 public:
  void Show(Scope& filling, const std::string& avatar, const std::string& name);

 private:
  Ref<Image> voterHead;
  Ref<Label> voterName;
  FIELDS(Voter, Component, voterHead, voterName)
  Texture2DCacheTools::Names pictures_;
};

// Who voted for somebody, or for nobody.
struct VoteInfo {
  const VoteRoles* Role = nullptr;
  std::vector<PlayerDto> Voters;
};

class SingleVoteInfo : public Component {
 public:
  void Show(const VoteInfo& vote, Scope& filling);

 private:
  Ref<Voter> beVote;
  Ref<Node> abandon;
  Ref<ItemList> voterList;
  FIELDS(SingleVoteInfo, Component, beVote, abandon, voterList)
};

// The common verdict of those who play a story: all open this page, agree to vote, vote within half a minute,
// and see who voted for whom and how the story ends. Opens with the JudgeDto.
class RoleJudgeGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearStart() override;
  void OnAppearEnd() override;
  void Close() override;

 private:
  void reconnected();
  void turnTo(const Ref<Node>& page);
  void showRoles(const Ref<LoopList>& gallery);
  const VoteRoles& suspect() const { return judge_->voteRoles[roles->Current()]; }
  const PlayerDto* playerOf(int uid) const;  // the role that somebody plays

  // Until all agree
  void showTicket();
  void propose();
  void askWhetherReady(int uid);
  void waitForAnswers();
  void refused(int uid);
  Task<> begin(Scope& vote);

  // The vote
  void voted();
  void showVoting();
  Task<> countDown(Scope& vote);
  void askForVote();

  // What came of it
  void showVotes();
  void fillVotes();
  void showPlayer();
  Task<> takePicture();

  Ref<Node> roleView, startVoteAni, roleJudgeInfoView, sceneAnswerView, roleReviewView;
  Ref<Label> sceneName, sceneDes, countdownText, txtSceneAnswerDes, playerName;
  Ref<Node> back, roleTicketOkBtn, roleJudgeOkBtn, votedBtn, truthBtn, pollInfoBtn;
  Ref<LoopList> roles, reviewRoles;
  Ref<ItemList> voteList;
  FIELDS(RoleJudgeGui, BaseGui, roleView, startVoteAni, roleJudgeInfoView, sceneAnswerView, roleReviewView,
         sceneName, sceneDes, countdownText, txtSceneAnswerDes, playerName, back, roleTicketOkBtn,
         roleJudgeOkBtn, votedBtn, truthBtn, pollInfoBtn, roles, reviewRoles, voteList)

  std::shared_ptr<JudgeDto> judge_;
  int point_ = 0;  // where they vote
  std::shared_ptr<TravelInfoDto> travel_;
  enum class Stage { Ticket, Voting, Done } stage_{};
  Scope vote_{*this};
};

}  // namespace citywalk
