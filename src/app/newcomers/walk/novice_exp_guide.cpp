#include "app/newcomers/walk/novice_exp_guide.hpp"

#include "app/common/common_service.hpp"
#include "app/newcomers/walk/tutorial.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(NoviceExpGuide);

void NoviceExpGuide::OnCreate() {
  PointingGuide::OnCreate();
  OnTap(*this, *getAwardBtn, {this, [this] {
                                if (!getting_.Running()) getting_ = getAward();
                              }});
  for (auto& button : {closeBtn, closeAwardBtn}) OnTap(*this, *button, {this, [this] { turnTo(note); }});
}

void NoviceExpGuide::SetData(const Args& data) {
  PointingGuide::SetData(data);
  turnTo(Tutorial::HasEarned() ? offerView : note);
}

void NoviceExpGuide::turnTo(const Ref<Node>& view) {
  for (auto& each : {offerView, awardView, note}) each->SetActive(each.Get() == view.Get());
}

void NoviceExpGuide::touched() {
  if (note->ActiveSelf()) PointingGuide::touched();
}

Task<> NoviceExpGuide::getAward() {
  if (!co_await CommonService::Instance->GetNoviceAward()) co_return CloseGuide();
  SettingService::Instance->SetGuideComplete(GuideType::ReceiveAward);
  turnTo(awardView);
}

}  // namespace citywalk
