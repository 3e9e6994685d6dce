#pragma once
#include "framework/screens/guide_view_base.hpp"

namespace citywalk {

// Explains one figure's page: a step for all, and a second one for figures that are people.
class FigureDetailGuide : public GuideViewBase {
 public:
  void SetData(const Args& data) override;  // guide type, whether the figure is a person
  void Click1_Btn();
  void Click2_Btn();

  void OnCreate() override;

 private:
  void listen(const char* control, void (FigureDetailGuide::*handler)());

  bool isPerson_ = false;
  Ref<Node> _guide1_, _guide2_;
};

// Explains the list of all figures.
class AllFigureGuide : public GuideViewBase {
 public:
  void SetData(const Args& data) override;
  void Click1_Btn() { CloseGuide(); }

  void OnCreate() override;

 private:
  Ref<Node> GuideView1, expGuidePos;  // the step; the highlight over the way to the exploration
  FIELDS(AllFigureGuide, GuideViewBase, GuideView1, expGuidePos)
};

// The overlay that explains the camera view, shown and hidden by notification. A tap ends it.
class ArGuideMask : public Component {
 public:
  void ShowMask(const Args& args);
  void OnStart() override;
};

}  // namespace citywalk
