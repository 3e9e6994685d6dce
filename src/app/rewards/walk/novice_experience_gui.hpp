#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// Where newcomers try the app: what has been tried, and what that earns.
class NoviceExperienceGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void setStatus();
  void travel();
  Task<> getAward();

  Ref<citywalk::Node> awardView, getAwardBtn;
  Ref<Label> statusText, awardText;
  FIELDS(NoviceExperienceGui, BaseGui, awardView, getAwardBtn, statusText, awardText)
};

}  // namespace citywalk
