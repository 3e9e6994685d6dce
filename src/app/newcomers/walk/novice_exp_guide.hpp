#pragma once
#include "app/newcomers/guides/pointing_guide.hpp"

namespace citywalk {

// Points at the help on the tours page. Whoever has tried the app at home is offered their award first.
class NoviceExpGuide : public PointingGuide {
 public:
  void OnCreate() override;
  void SetData(const Args& data) override;

 private:
  void touched() override;
  void turnTo(const Ref<Node>& view);
  Task<> getAward();

  Ref<Node> offerView, awardView, getAwardBtn, closeBtn, closeAwardBtn;
  FIELDS(NoviceExpGuide, PointingGuide, offerView, awardView, getAwardBtn, closeBtn, closeAwardBtn)
  Task<> getting_;
};

}  // namespace citywalk
