#pragma once
#include "app/rewards/guides/pointing_guide.hpp"

namespace citywalk {

// Points at the newcomers' button of the tours page. Whoever has tried the app at home gets their award with
// the tap.
class NoviceExpGuide : public PointingGuide {
 public:
  void SetData(const Args& data) override;  // guide type, the button

 private:
  void touched() override { finish(); }
  Task<> finish();
};

}  // namespace citywalk
