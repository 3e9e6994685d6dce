#include "app/newcomers/guides/shop_guides.hpp"

#include "framework/kernel/core_settings.hpp"
#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(PlayPackageGuide);
HOST_COMPONENT(SetMealDetailGuide);

void PlayPackageGuide::SetData(const Args& data) {
  PointingGuide::SetData(data);
  target_ = data.Get<Node*>(1);
}

void SetMealDetailGuide::InitGuide(const Args&) {
  OnTap(*this, *GuideView1, {this, &SetMealDetailGuide::next});
  OnTap(*this, *GuideView2, {this, &SetMealDetailGuide::CloseGuide});
}

void SetMealDetailGuide::SetData(const Args& data) {
  GuideViewBase::SetData(data);
  pointAt(*GuideView1, data.Get<Node*>(1));
}

void SetMealDetailGuide::next() {
  GuideView1->SetActive(false);
  if (!CoreSettings::ReExperienceBtnState) return CloseGuide();
  GuideView2->SetActive(true);
}

}  // namespace citywalk
