#include "app/newcomers/walk/tutorial.hpp"

#include "app/map/screen/map_ctrl.hpp"
#include "app/map/screen/map_root_gui.hpp"
#include "app/town/guide_ctrl.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/settings/app_config.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
namespace {

constexpr int kLine = 1;

void ShowArea(int tab) {
  Core& core = *Core::Instance;
  LBSService& areas = *LBSService::Instance;
  if (MapCtrl::Instance) MapCtrl::Instance->currMapLineId = -1;
  core.SendCommand(CtrlName::CommonCtrl, CmdName::SelfGuidedTour_ChangeCity, {areas.CurrCityCode()});
  core.SendCommand(CtrlName::CommonCtrl, CmdName::SelfGuidedTour_ChangeScenic, {areas.CurrCityScenic()});
  core.PostNotification(NotificationName::OpenMainFooterPanel, {tab, true});
}

}  // namespace

void Tutorial::Begin(GuideType guide) {
  GuideCtrl::Instance->EnableTravelGuide = true;
  GuideCtrl::Instance->EnableMapGuide = guide == GuideType::Map;
  SettingService::Instance->ShowSampleLine(kLine);
  if (MapRootGui::Instance) MapRootGui::Instance->DestroyBubble();
  auto& home = Config().Home;
  CityCodeDto city{.code = home.City, .name = home.CityName};
  CityScenicsDto town{.id = home.Area, .name = home.AreaName, .isOpen = true};
  LBSService::Instance->ShowSample(std::make_shared<CityCodeDto>(city),
                                   std::make_shared<CityScenicsDto>(town));
  ShowArea(static_cast<int>(FooterPanelType::Main));
}

void Tutorial::End() {
  Core& core = *Core::Instance;
  GuideCtrl& guides = *GuideCtrl::Instance;
  guides.EndTutorial();
  core.SendCommandIfThere(CtrlName::RouteStationCtrl, CmdName::Line_Cancle, {1});
  SettingService::Instance->ShowSampleLine(std::nullopt);
  LBSService::Instance->EndSample();
  ShowArea(static_cast<int>(FooterPanelType::ScenicSpot));
  core.PostNotification(NotificationName::SelfGuidedTour_ResetViewPos);
  if (auto& button = guides.NoviceBtnGuideTs) GuideCtrl::Show(GuideType::NoviceExperience, {button.Get()});
}

bool Tutorial::HasEarned() {
  auto done = [](GuideType guide) { return SettingService::Instance->IsGuideComplete(guide); };
  return done(GuideType::Map) && done(GuideType::SimulationTravel) && !done(GuideType::ReceiveAward);
}

}  // namespace citywalk
