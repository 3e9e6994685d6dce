/*
 * Puts the map on a sample city and area for a trial walk and afterwards gives the visitor their
 * own line back. Begin and End are a pair that share own_line and the flags in GuideCtrl. Both
 * finish in ShowArea, which sends out the city and area that LBSService holds at that moment.
 */
#include "app/rewards/walk/tutorial.hpp"

#include "app/lines/service/line_service.hpp"
#include "app/map/screen/map_ctrl.hpp"
#include "app/map/screen/map_root_gui.hpp"
#include "app/rewards/guides/guide_ctrl.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
namespace {

const CityCodeDto kCity{.code = "310100", .name = "枕溪市"};
const CityScenicsDto kArea{.id = 35, .name = "枕溪古镇", .isOpen = true};

std::optional<int> own_line;

void ShowArea(int tab) {
  Core& core = *Core::Instance;
  LBSService& areas = *LBSService::Instance;
  if (MapCtrl::Instance) MapCtrl::Instance->currMapLineId = -1;
  core.SendCommand(CtrlName::CommonCtrl, CmdName::SelfGuidedTour_ChangeCity, {areas.CurrCityCode()});
  core.SendCommand(CtrlName::CommonCtrl, CmdName::SelfGuidedTour_ChangeScenic, {areas.CurrCityScenic()});
  core.PostNotification(NotificationName::OpenMainFooterPanel, {tab, true});
}

}  // namespace

void Tutorial::Begin() {
  // A second Begin before End keeps the line saved first, rather than one chosen during the
  // sample.
  if (!own_line) own_line = SettingService::Instance->ChooseUserLineId();
  GuideCtrl::Instance->EnableTravelGuide = true;
  LineService::Instance->SetSimLineId();
  if (MapRootGui::Instance) MapRootGui::Instance->DestroyBubble();
  LBSService::Instance->ShowSample(std::make_shared<CityCodeDto>(kCity),
                                   std::make_shared<CityScenicsDto>(kArea));
  ShowArea(static_cast<int>(FooterPanelType::Main));
}

void Tutorial::End() {
  Core& core = *Core::Instance;
  GuideCtrl::Instance->EnableTravelGuide = GuideCtrl::Instance->NoviceGuide = false;
  core.SendCommandIfThere(CtrlName::RouteStationCtrl, CmdName::Line_Cancle, {1});
  core.SendCommandIfThere(CtrlName::AutoVoiceCtrl, CmdName::Voice_StopPlayAudio);
  // The exchange empties own_line, so a repeated End chooses no line and the next Begin saves
  // afresh.
  if (auto line = std::exchange(own_line, std::nullopt)) LineService::Instance->ChooseLine(*line);
  LBSService::Instance->EndSample();
  // Has to follow EndSample, because ShowArea reads the current city and area from LBSService.
  ShowArea(static_cast<int>(FooterPanelType::ScenicSpot));
  core.PostNotification(NotificationName::SelfGuidedTour_ResetViewPos);
}

}  // namespace citywalk
