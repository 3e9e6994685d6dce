#pragma once
#include "framework/kernel/controller_base.hpp"
#include "records/guide_type.hpp"

namespace citywalk {

// "GuideCtrl": opens the pages of the newcomer guides and knows which guide is running.
class GuideCtrl : public ControllerBase {
 public:
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;

  // Guides, posters and gifts come by themselves over what the visitor does. A journey or test that is about
  // something else goes without.
  inline static bool Interrupts = true;
  static void PlayedBy(std::string_view journey);  // one that names them gets them

  // For a page that comes into view: its guide the first time, even if that was interrupted.
  static void ShowOnce(GuideType type, std::initializer_list<AnyValue> more = {});

  bool EnableMapGuide = false;
  bool EnableTravelGuide = false;                            // the simulated walk
  bool NoviceGuide = false;                                  // they run inside the newcomer experience
  Ref<citywalk::Node> packageItemGuideTs, NoviceBtnGuideTs;  // of the home page of tours
};

}  // namespace citywalk
