#pragma once
#include <set>

#include "app/guide/arrival/arrival_panel.hpp"
#include "app/story/dialogue/role_dialog_evidence_select.hpp"
#include "ui/lists/loop_list.hpp"

namespace citywalk {

// A verdict: the visitor accuses one of the suspects and refutes each of their statements with the right
// card.
class JudgePopup : public ArrivalPanel {
 public:
  void OnCreate() override;
  void OnDisable() override;

 private:
  enum class Page { Suspects, Statements, End };
  void show(Scope& opening) override;
  void turnTo(Page page);
  const JudgeRoleDto& role() const { return arrival().Judge->roles[roleList->Current()]; }

  void accuse();
  Task<> confront(Scope& accusation);
  void refute(int statement);
  void answer(int statement, const SharedFigure& card);
  Task<> dissolve(Scope& accusation, int statement);
  void goBack();

  Ref<Node> judge1, judge2, judge4;  // the suspects, the one who is accused, the end
  Ref<Label> lineName, lineMainclueName, toastText;
  Ref<Node> isTaBtn, backBtn, endBtn, lastStrawTips, overlayBg;
  Ref<LoopList> roleList;
  Ref<Image> roleImg;
  std::vector<Ref<Node>> bubbles;
  Ref<RoleDialogEvidenceSelect> judge3;  // the card that refutes
  FIELDS(JudgePopup, ArrivalPanel, judge1, judge2, judge4, lineName, lineMainclueName, toastText, isTaBtn,
         backBtn, endBtn, lastStrawTips, overlayBg, roleList, roleImg, bubbles, judge3)

  std::map<int, std::set<int>> refuted_;  // statements by role
  int left_ = 0;                          // to refute
  Scope accusation_{*this};
};

}  // namespace citywalk
