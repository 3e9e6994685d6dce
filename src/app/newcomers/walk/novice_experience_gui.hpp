#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"
#include "records/guide_type.hpp"

namespace citywalk {

// Where newcomers try the app: what has been tried, and what that earns.
class NoviceExperienceGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void setStatus();
  void begin(GuideType guide);
  void showMethod();
  Task<> getAward();

  Ref<Node> awardView, awardLook, status2, status3;  // the tutorials
  Ref<Label> awardText;
  FIELDS(NoviceExperienceGui, BaseGui, awardView, awardLook, status2, status3, awardText)
};

}  // namespace citywalk
