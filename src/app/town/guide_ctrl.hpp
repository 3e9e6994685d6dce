#pragma once
#include "framework/kernel/controller_base.hpp"
#include "framework/screens/base_gui.hpp"
#include "records/guide_type.hpp"

namespace citywalk {

// "GuideCtrl": opens the newcomer guides and knows which one is running.
class GuideCtrl : public ControllerBase {
 public:
  inline static Ref<GuideCtrl> Instance;

  bool EnableMapGuide = false;     // what the map shows, told over the sample area
  bool EnableTravelGuide = false;  // the simulated walk
  static bool TravelGuideRuns() { return Instance && Instance->EnableTravelGuide; }
  bool NoviceGuide = false;                        // they run as part of the newcomer's experience
  Ref<Node> packageItemGuideTs, NoviceBtnGuideTs;  // what guides of the tours page point at

  // The guide of this type, which gets the further arguments too. Once: the first time that a visitor comes
  // to the page that it explains. It ends with that.
  static void Show(GuideType type, const Args& further = {});
  static void ShowOnce(BaseGui& page, GuideType type, const Args& further = {});
  Ref<BaseGui> Explained;

  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;
  void OnCreate() override;
  void EndTutorial();
};

}  // namespace citywalk
