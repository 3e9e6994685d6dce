/*
 * Shows whether the sample walk has been done and its award taken, both read from the guide flags
 * in SettingService. Travelling closes this screen and begins the sample; claiming asks the server
 * side first, then sets the flag and redraws from it.
 */
#include "app/rewards/walk/novice_experience_gui.hpp"

#include "app/account/user_service.hpp"
#include "app/common/common_service.hpp"
#include "app/rewards/guides/guide_ctrl.hpp"
#include "app/rewards/walk/tutorial.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(NoviceExperienceGui);

void NoviceExperienceGui::Init() {
  BaseGui::Init();
  OnClick("Status3", {this, &NoviceExperienceGui::travel});
  OnClick("GetAwardBtn", {this, [this] { getAward(); }}, "Click");
  OnClick("CloseAwardBtn", {this, [this] { awardView->SetActive(false); }});
}

Task<> NoviceExperienceGui::OnInitDataStart(Scope& opening) {
  awardView->SetActive(false);
  setStatus();
  co_await BaseGui::OnInitDataStart(opening);
}

void NoviceExperienceGui::setStatus() {
  auto done = [](GuideType guide) { return SettingService::Instance->IsGuideComplete(guide); };
  bool walked = done(GuideType::SimulationTravel), given = done(GuideType::ReceiveAward);
  statusText->SetText(walked ? "再走一次" : "去试试");
  awardText->SetText(given ? "已领取" : walked ? "立即领取" : "走完领取奖励");
  // Full opacity only while the award can be claimed: walked and not given yields 1, every other
  // pair 0.5. getAward tests the same two flags itself before it claims.
  getAwardBtn->SetAlpha(walked && !given ? 1 : 0.5f);
}

void NoviceExperienceGui::travel() {
  if (UserService::Instance->IsVisitor(true)) return;
  GuideCtrl::Instance->NoviceGuide = true;
  GuiManager::Instance->Close(this);
  Tutorial::Begin();
}

Task<> NoviceExperienceGui::getAward() {
  auto& settings = *SettingService::Instance;
  if (!settings.IsGuideComplete(GuideType::SimulationTravel) ||
      settings.IsGuideComplete(GuideType::ReceiveAward) || UserService::Instance->IsVisitor(true))
    co_return;
  if (!co_await CommonService::Instance->GetNoviceAward()) co_return;
  // Set before setStatus, which reads this flag to show the award as received.
  settings.SetGuideComplete(GuideType::ReceiveAward);
  setStatus();
  awardView->SetActive(true);
}

}  // namespace citywalk
