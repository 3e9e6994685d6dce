#include "app/newcomers/walk/novice_experience_gui.hpp"

#include "app/account/user_service.hpp"
#include "app/common/common_service.hpp"
#include "app/newcomers/walk/tutorial.hpp"
#include "app/town/guide_ctrl.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"
#include "host/stage/part.hpp"

namespace citywalk {
HOST_COMPONENT(NoviceExperienceGui);

namespace {

bool Done(GuideType guide) { return SettingService::Instance->IsGuideComplete(guide); }

}  // namespace

void NoviceExperienceGui::Init() {
  BaseGui::Init();
  OnClick("Status1", {this, &NoviceExperienceGui::showMethod});
  OnClick("Status2", {this, [this] { begin(GuideType::Map); }});
  OnClick("Status3", {this, [this] {
                        if (!UserService::Instance->IsVisitor(true)) begin(GuideType::SimulationTravel);
                      }});
  OnClick("GetAwardBtn", {this, [this] { getAward(); }}, "Click");
  OnClick("CloseAwardBtn", {this, [this] { awardView->SetActive(false); }});
}

Task<> NoviceExperienceGui::OnInitDataStart(Scope& opening) {
  awardView->SetActive(false);
  setStatus();
  co_await BaseGui::OnInitDataStart(opening);
}

void NoviceExperienceGui::setStatus() {
  int tried = 0;
  for (auto& [guide, row] : {std::pair(GuideType::Map, status2), {GuideType::SimulationTravel, status3}}) {
    tried += Done(guide);
    Part<Label>(*row, "Note").SetText(Done(guide) ? "已完成 · 再看一次" : "去完成");
  }
  awardText->SetText(Done(GuideType::ReceiveAward) ? "已领取"
                     : tried == 2                  ? "立即领取"
                                  : fmt::format("完成教学 领取奖励<color=#CC1616>({}/2)</color>", tried));
  awardLook->SetAlpha(Tutorial::HasEarned() ? 1 : 0.5f);
}

void NoviceExperienceGui::begin(GuideType guide) {
  GuideCtrl::Instance->NoviceGuide = true;
  GuiManager::Instance->Close(this);
  Tutorial::Begin(guide);
}

void NoviceExperienceGui::showMethod() {
  PostNotification(NotificationName::SelfGuidedTour_ResetViewPos);
  GuideCtrl::Instance->NoviceGuide = true;
  GuiManager::Instance->Close(this);
  GuideCtrl::Show(GuideType::PlayingMethod);
}

Task<> NoviceExperienceGui::getAward() {
  if (!Tutorial::HasEarned() || UserService::Instance->IsVisitor(true)) co_return;
  if (!co_await CommonService::Instance->GetNoviceAward()) co_return;
  SettingService::Instance->SetGuideComplete(GuideType::ReceiveAward);
  setStatus();
  awardView->SetActive(true);
}

}  // namespace citywalk
