#pragma once
#include "framework/screens/base_gui.hpp"
#include "ui/choices/toggle_group_panel.hpp"

namespace citywalk {

// The ways to earn coins.
class GradeTaskTypeGui : public BaseGui {
 public:
  void Init() override;
};

// Tasks, sharing and inviting, each in its tab. It opens with the tab of that number, counted from 1.
class ActivityGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override { showTab(-1); }

 private:
  void showTab(int tab);

  Ref<ToggleGroupPanel> btns;
  Ref<Node> activities;  // their pages
  FIELDS(ActivityGui, BaseGui, btns, activities)
};

}  // namespace citywalk
