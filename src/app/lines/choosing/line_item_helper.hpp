#pragma once
#include "app/town/lines/line_info.hpp"
#include "framework/feedback/show_pop.hpp"

namespace citywalk {

// Asks what has to be asked before a line is opened, switched to, closed or reset: somebody may be playing
// it, alone or with others.
class LineItemHelper : public Object {
 public:
  LineItemHelper(Callback<> switchLine, Callback<> closeLine, int userLineId)
      : switchLine_(std::move(switchLine)), closeLine_(std::move(closeLine)), userLineId_(userLineId) {}
  void RefreshUserLineId(int userLineId) { userLineId_ = userLineId; }

  Task<> CheckLineState(bool hasOpenLine);  // open it, or switch to it
  Task<> CheckCloseLineState(bool needTips);
  Task<> ResetLine(bool needCloseLine, int isMult);  // asks first
  Task<bool> Reset(bool needCloseLine, int isMult);
  Task<> CheckLineTip(int userLineId, bool needScaleMap);  // its room may be gone

  Callback<> WasReset;           // its progress is gone
  std::optional<Ref<Node>> Row;  // on which it was asked for: without it nothing is asked any more

  Scope& Tasks() { return tasks_; }

 private:
  void openLineCheck(const std::optional<LineState>& state);
  void switchLineCheck(const std::optional<LineState>& state);
  Task<> checkResetLine(bool isPlay, bool switchLine, bool tipSwitch);
  void tipSureSwitchLine(bool needTip);
  bool left() const { return Row && !(*Row && (*Row)->ActiveInTree()); }
  void closeMultipleLine();
  void closeCurLine(bool needScaleMap);

  Callback<> switchLine_, closeLine_;
  int userLineId_;
  Scope tasks_;
};

}  // namespace citywalk
