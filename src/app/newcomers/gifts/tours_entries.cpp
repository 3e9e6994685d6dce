#include "app/newcomers/gifts/tours_entries.hpp"

#include "app/account/user_service.hpp"
#include "app/newcomers/gifts/novice_screens.hpp"
#include "app/newcomers/gifts/novice_service.hpp"
#include "app/newcomers/video/guide_video_gui.hpp"
#include "app/town/guide_ctrl.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/kernel/event_records.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/settings/setting_service.hpp"
#include "host/stage/part.hpp"

namespace citywalk {
HOST_COMPONENT(NoviceEntry);
HOST_COMPONENT(GuideVideoEntry);

void NoviceEntry::OnCreate() {
  OnTap(*this, novice->node(), [] { GuiManager::Instance->Open<NoviceGuideGui>(); });
  novice->node().SetActive(false);
  Core::Instance->AddObserver(NotificationName::CheckNet, {this, [this](const Args& args) {
                                                             bool back = args.Get<CheckNetworkEvent>(0).IsOK;
                                                             if (back && unknown_ && Enabled()) OnEnable();
                                                           }});
}

void NoviceEntry::OnEnable() {
  updating_.End();
  update(updating_);
}

Task<> NoviceEntry::update(Scope& updating) {
  auto benefits = co_await NoviceService::Instance->GetNoviceDatas();
  unknown_ = !benefits;
  if (!benefits) co_return;
  bool offered = benefits->status == 1;
  novice->node().SetActive(offered);
  if (offered) Texture2DCacheTools::DrawImage(updating, benefits->entry_image, novice, cachedTextures_);
  co_await Until([] { return !TipManager::Instance->IsNewPopFront(); });  // one question after the other
  bool looking =
      GuiManager::Instance->Front(true) == node().GetInParents<BaseGui>();  // and goes nowhere else
  if (!looking) co_return;
  SettingService& settings = *SettingService::Instance;
  if (offered && UserService::Instance->LoginNow && settings.SetGuideComplete(GuideType::Novice))
    GuiManager::Instance->Open<NoviceGuideGui>({benefits->poster});
  else if (!UserService::Instance->IsVisitor(false) && settings.SetGuideComplete(GuideType::NovicePopWin))
    guideHintWin->Show();
}

void GuideVideoEntry::OnCreate() {
  Part(node(), "RedDot").SetActive(!SettingService::Instance->IsGuideVedio());
  if (GuideCtrl::Instance) GuideCtrl::Instance->NoviceBtnGuideTs = &node();
  OnTap(*this, node(), {this, &GuideVideoEntry::Show});
}

void GuideVideoEntry::Show() {
  SettingService::Instance->SetIsGuideVedio(true);
  Part(node(), "RedDot").SetActive(false);
  GuiManager::Instance->Open(Core::ReNoviceGuideGui ? "NoviceExperienceGui" : "GuideVideoGui");
}

}  // namespace citywalk
