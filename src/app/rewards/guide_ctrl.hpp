#pragma once
#include "framework/controller_base.hpp"

namespace citywalk {

// "GuideCtrl": which newcomer guide is running.
class GuideCtrl : public ControllerBase {
 public:
  bool EnableTravelGuide = false;  // the simulated walk
};

}  // namespace citywalk
