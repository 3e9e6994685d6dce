#pragma once
#include "app/newcomers/guides/pointing_guide.hpp"

namespace citywalk {

// What the button beside a bought item is for: [type, the button].
class PlayPackageGuide : public PointingGuide {
 public:
  void SetData(const Args& data) override;
};

// The page of a line's cards.
class SetMealDetailGuide : public GuideViewBase {
 public:
  void InitGuide(const Args& data) override;
  void SetData(const Args& data) override;  // guide type, the bar of rewards

 private:
  void next();

  Ref<Node> GuideView1, GuideView2;
  FIELDS(SetMealDetailGuide, GuideViewBase, GuideView1, GuideView2)
};

}  // namespace citywalk
