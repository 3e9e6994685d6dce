#pragma once
#include "app/newcomers/guides/guide_close_view.hpp"
#include "framework/screens/guide_view_base.hpp"
#include "host/stage/tween.hpp"

namespace citywalk {

// How one comes by a tour, in four steps: the first package of the home of tours, then a sample of a
// package's page, which scrolls by itself.
class PlayingMethodGuide : public GuideViewBase {
 public:
  void InitGuide(const Args& data) override;
  void SetData(const Args& data) override;
  void CloseGuide() override;
  void ResetGuide() override;

 private:
  void show(int step);  // 1 to 4
  void scrollTo(float height, float seconds, int step);
  void finish();

  Ref<Node> GuideView1, GuideView2, GuideView3, GuideView4;  // a tap on one goes on
  Ref<Node> packageView, introPanel;
  Ref<Node> ClickShield;  // takes the taps while the page scrolls
  Ref<Node> CloseBtn, JumpBtn;
  Ref<GuideCloseView> closeView;
  float contents = 0, comments = 0;  // how far the page scrolls to them
  FIELDS(PlayingMethodGuide, GuideViewBase, GuideView1, GuideView2, GuideView3, GuideView4, packageView,
         introPanel, ClickShield, CloseBtn, JumpBtn, closeView, contents, comments)
  Tween scrolling_;
};

}  // namespace citywalk
