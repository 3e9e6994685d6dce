#pragma once
#include <set>

#include "framework/screens/base_gui.hpp"
#include "framework/screens/guide_view_base.hpp"
#include "host/controls/toggle.hpp"

namespace citywalk {

// How far a newcomer has come with the three tutorials. Other guides have no steps.
class GuideStepView : public Component {
 public:
  void SetIndexByType(GuideType type);

 private:
  Ref<Toggle> Step1, Step2, Step3;
  FIELDS(GuideStepView, Component, Step1, Step2, Step3)
};

// Shows one page of the newcomer guides at a time: opened with the guide's type and what its page takes. The
// page of an experience stays under the next one.
class GuideGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  citywalk::Node* BackButton() const override;

 private:
  bool openGuide(const Args& args);  // false when there is no such page

  Ref<citywalk::Node> pages;
  Ref<GuideStepView> stepBottom;
  FIELDS(GuideGui, BaseGui, pages, stepBottom)
  std::set<GuideType> loadedViewBases;  // those that have been initialised
  Ref<GuideViewBase> lastGuideView;
};

}  // namespace citywalk
