#pragma once
#include "framework/screens/base_gui.hpp"
#include "framework/screens/guide_view_base.hpp"
#include "host/controls/toggle.hpp"

namespace citywalk {

// Lies over the screen that a newcomer's guide explains and shows one page at a time.
class GuideGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnUpdate() override;

 private:
  bool openGuide(const Args& args);  // false when there is no page of this type
  void setIndexByType(GuideType type);

  std::vector<Ref<GuideViewBase>> guideViewBases;
  Ref<Node> stepBottom;
  Ref<Toggle> step1, step2, step3;
  FIELDS(GuideGui, BaseGui, guideViewBases, stepBottom, step1, step2, step3)

  std::vector<Ref<GuideViewBase>> loadedViewBases_;
  Ref<GuideViewBase> lastGuideView_;
};

}  // namespace citywalk
