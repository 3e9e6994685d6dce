#include "app/newcomers/guides/guide_hint_win.hpp"

#include "app/newcomers/gifts/tours_entries.hpp"
#include "app/newcomers/walk/tutorial.hpp"
#include "app/town/guide_ctrl.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(GuideHintWin);

void GuideHintWin::OnCreate() {
  OnTap(*this, *nextBtn, {this, &GuideHintWin::next});
  OnTap(*this, *jumpBtn, {this, &GuideHintWin::jump}, "exit");
  OnTap(*this, *continueBtn, {this, &GuideHintWin::startMapGuide});
  OnTap(*this, *ensureBtn, {this, &GuideHintWin::Hide}, "exit");
  hintView->SetActive(false);
  Hide();
}

void GuideHintWin::next() {
  if (Core::ReNoviceGuideGui) return startMapGuide();
  Hide();
  GuideCtrl::Instance->NoviceBtnGuideTs->Get<GuideVideoEntry>()->Show();
}

void GuideHintWin::jump() {
  if (!Core::ReNoviceGuideGui) return Hide();
  guideView->SetActive(false);
  hintView->SetActive(true);
}

void GuideHintWin::startMapGuide() {
  Hide();
  if (!SettingService::Instance->IsGuideComplete(GuideType::Map)) Tutorial::Begin(GuideType::Map);
}

}  // namespace citywalk
