#pragma once
#include "framework/kernel/controller_base.hpp"
#include "records/guide_type.hpp"

namespace citywalk {

// "GuideCtrl": opens the newcomer guides and knows which one is running.
class GuideCtrl : public ControllerBase {
 public:
  inline static Ref<GuideCtrl> Instance;

  bool EnableMapGuide = false;
  bool EnableTravelGuide = false;                            // the simulated walk
  bool NoviceGuide = false;                                  // they run as part of the newcomer's experience
  Ref<citywalk::Node> packageItemGuideTs, NoviceBtnGuideTs;  // what guides of the tours page point at

  // The page of this type, the first time that a visitor comes this far; it gets the further arguments too.
  static void ShowOnce(GuideType type, const Args& further = {});

  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;
  void OnCreate() override { Instance = this; }
};

}  // namespace citywalk
