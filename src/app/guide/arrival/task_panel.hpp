#pragma once
#include "app/guide/arrival/arrival_panel.hpp"

namespace citywalk {

// Base of tasks: a page with what is asked for, a hint for whoever wants one, and a clue as the reward. A
// task that was solved before opens with its clue.
class TaskPanel : public ArrivalPanel {
 public:
  void OnCreate() override;

 protected:
  virtual void submit() = 0;
  void showTask(Scope& opening, int most);  // with so much of its page
  void ask(Scope& opening);                 // aloud, unless it is solved
  void answer();                            // once there is one
  void solve();                             // it is right
  void offerHint(const std::string& question);
  void allowSubmit(bool allowed);

 private:
  void turnTo(const Ref<Node>& face);

  Ref<Node> bgImage, hintView, promptView;  // the task, its clue and its hint
  Ref<Node> ensureBtn, hintBtn, knowBtn, backToTask;
  Ref<Label> hintText, promptText;
  FIELDS(TaskPanel, ArrivalPanel, bgImage, hintView, promptView, ensureBtn, hintBtn, knowBtn, backToTask,
         hintText, promptText)
  bool canSubmit_ = false;
  Task<> asking_;
};

}  // namespace citywalk
