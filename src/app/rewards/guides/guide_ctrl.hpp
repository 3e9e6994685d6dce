#pragma once
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

// "GuideCtrl": which newcomer guide is running.
class GuideCtrl : public ControllerBase {
 public:
  bool EnableTravelGuide = false;  // the simulated walk
};

}  // namespace citywalk
