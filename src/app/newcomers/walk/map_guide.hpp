#pragma once
#include "app/newcomers/guides/guide_close_view.hpp"
#include "framework/screens/guide_view_base.hpp"

namespace citywalk {

// What the map shows, step by step over the sample area. A tap goes on; the walk at home follows for whoever
// hasn't tried it.
class MapGuide : public GuideViewBase {
 public:
  void InitGuide(const Args& data) override;
  void SetData(const Args& data) override;
  void CloseGuide() override;  // back home, with the guide unfinished
  void ResetGuide() override;

 private:
  void show(size_t step);
  void finish();
  void goOn();

  std::vector<Ref<Node>> steps;
  Ref<Node> closeBtn, jumpBtn;
  Ref<GuideCloseView> closeView;
  FIELDS(MapGuide, GuideViewBase, steps, closeBtn, jumpBtn, closeView)
  bool running_ = false;
};

// After a change of the map: on to the guide that comes next.
class SwitchMapGuide : public GuideViewBase {
 public:
  void OnCreate() override;
  void CloseGuide() override;

 private:
  Ref<Node> clickBg;
  FIELDS(SwitchMapGuide, GuideViewBase, clickBg)
};

}  // namespace citywalk
