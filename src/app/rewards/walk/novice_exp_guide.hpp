#pragma once
#include "app/rewards/guides/pointing_guide.hpp"

namespace citywalk {

// Points at the help on the tours page. Whoever has tried the app at home gets their award with
// the tap.
class NoviceExpGuide : public PointingGuide {
 private:
  void touched() override {
    if (!finishing_.Running()) finishing_ = finish();
  }
  Task<> finish();
  Task<> finishing_;
};

}  // namespace citywalk
