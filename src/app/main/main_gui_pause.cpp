#include "app/guide/audio/intelligent_voice_select.hpp"
#include "app/guide/station/route_stations_gui.hpp"
#include "app/main/main_footer.hpp"
#include "app/main/main_gui.hpp"
#include "app/map/location/map_service.hpp"
#include "app/start/ui_starter.hpp"
#include "app/town/guide_ctrl.hpp"
#include "app/town/lines/line_service.hpp"
#include "framework/device/camera_helper.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "host/layout/arranger.hpp"

namespace citywalk {
namespace {

void ShowFooter(bool shown = true) {
  if (MainFooter::Instance) MainFooter::Instance->node().SetActive(shown);
}

// Pages of the figures, which may be absent.
void ShowPage(const char* name) {
  if (BaseGui* page = GuiManager::Instance->GetGui(name)) page->Show();
}
void HidePage(const char* name) {
  if (BaseGui* page = GuiManager::Instance->GetGui(name)) page->Hide();
}

}  // namespace

// The simulated walk drives the map itself.
void MainGui::PauseUI() {
  if (GuideCtrl::TravelGuideRuns()) return;
  IsPauseDone = false;
  goScreen->SetActive(false);
  (CoreMgr().FigureDetailState == Cover::Cards ? UIStarter::Instance->bgCover : goBg)->SetActive(true);
  prepareForPicture();
  freeze();
  IsPauseDone = true;
}

void MainGui::prepareForPicture() {
  StateCell& sub = CoreMgr().FigureDetailSubState;
  BaseGui* meal = GuiManager::Instance->GetGui("SetmealDetailGui");
  switch (CoreMgr().FigureDetailState) {
    case Cover::None:
      if (sub == CoverFrom::Map || sub == CoverFrom::Arrival || sub == CoverFrom::Dialogue)
        goMapRoot->SetActive(true);
      break;
    case Cover::CardSets:
      if (!meal) {
        goMapRoot->SetActive(true);
        ShowFooter();
      }
      if (sub == CoverFrom::Dialogue) {
        HidePage("FigureDetailGui");
        HidePage("FigureSetMealGui");
      }
      if (sub == CoverFrom::Map || sub == CoverFrom::Dialogue) ShowPage("SetmealDetailGui");
      break;
    case Cover::Cards:
      HidePage("FigureDetailGui");
      if (sub == CoverFrom::Dialogue) HidePage("FigureSetMealGui");
      break;
    case Cover::Arrival:
      HidePage("AllFigureGui");
      HidePage("FigureDetailGui");
      sub = meal && meal->node().ActiveSelf() ? CoverFrom::CardSet : CoverFrom::Map;
      if (sub == CoverFrom::CardSet) break;
      goMapRoot->SetActive(true);
      ShowFooter();
      break;
    case Cover::Backpack:
      break;
    case Cover::FoundFigure:
      goMapRoot->SetActive(true);
      ShowFooter();
      break;
    case Cover::Station:
      goMapRoot->SetActive(true);
      break;
    case Cover::Lines:
      goMapRoot->SetActive(true);
      goUiRoot->SetActive(true);
      break;
    default:
      HidePage("AllFigureGui");
  }
}

void MainGui::freeze() {
  auto& camera = *CameraHelper::Instance;
  {
    auto hidden = hidePanels();
    imgScreen->picture = camera.rtSprite = camera.CaptureCamera();
    for (auto& [panel, scale] : hidden) panel->SetLocalScale(scale);
  }
  goScreen->SetActive(true);
  for (auto& live : {goBg, goMapRoot, goUiRoot}) live->SetActive(false);

  int sub = CoreMgr().FigureDetailSubState;
  switch (CoreMgr().FigureDetailState) {
    case Cover::CardSets:
      if (CoreMgr().MonitAr != 0) HidePage("FigureSetMealGui");
      if (sub == CoverFrom::Map || sub == CoverFrom::Arrival) HidePage("SetmealDetailGui");
      ShowFooter(false);
      break;
    case Cover::Cards:
      ShowFooter(false);
      sub == CoverFrom::Dialogue ? HidePage("FigureDetailGui") : ShowPage("FigureDetailGui");
      break;
    case Cover::Arrival:
    case Cover::FoundFigure:
    case Cover::Station:
      ShowFooter(false);
      break;
    default:
      break;
  }
}

// What goes on while the picture stands, or goes, isn't on it.
std::vector<std::pair<citywalk::Node*, glm::vec3>> MainGui::hidePanels() {
  std::vector<citywalk::Node*> panels = {&IntelligentVoiceSelect::Instance->node(),
                                         &RouteStationsGui::Instance->node()};
  for (BaseGui* page : GuiManager::Instance->GetAllLoadedGui())
    if (page->Leaving() || page->node().Name() == "GuideGui") panels.push_back(&page->node());
  std::vector<std::pair<citywalk::Node*, glm::vec3>> hidden;
  for (auto* panel : panels) {
    hidden.emplace_back(panel, panel->LocalScale());
    panel->SetScale(0);
  }
  return hidden;
}

void MainGui::ResumeUI() {
  MapService::Instance->cacheArriveSiteId = MapService::Instance->cacheArriveExpertId = -1;
  if (GuideCtrl::TravelGuideRuns()) return;
  LineService& lines = *LineService::Instance;
  if (!lines.IsMutiPlay()) goMutlBtn->SetActive(false);
  SetExchangeCluesBtnActive(lines.IsMutiPlay() && lines.RoleId != 0);

  int state = CoreMgr().FigureDetailState, sub = CoreMgr().FigureDetailSubState;
  if (state == Cover::Cards && (sub == CoverFrom::CardSet || sub == CoverFrom::Dialogue)) {
    unfreeze();
    return goUiRoot->SetActive(true);
  }
  if ((state == Cover::CardSets || state == Cover::Cards) && sub == CoverFrom::Map) showLive();
  if (state == Cover::CardSets) return;
  if (state == Cover::Arrival) {
    unfreeze();
    goUiRoot->SetActive(true);
    goMapRoot->SetActive(true);
    return ShowFooter();
  }
  if (mainState == 0) return;
  showLive();
  ShowFooter();
  if (routeStationNotice && routeStationNotice->ActiveInTree()) LayOutNow(*routeStationNotice);
  releasePicture();
}

void MainGui::ResumeNormalUI() {
  imgScreen->picture = nullptr;
  goScreen->SetActive(false);
  goBg->SetActive(false);
  releasePicture();
  goUiRoot->SetActive(true);
  switch (CoreMgr().FigureDetailState) {
    case Cover::Cards:
      ShowFooter();
      break;
    case Cover::Backpack:
      ShowPage("AllFigureGui");
      break;
    case Cover::Station:
    case Cover::PointCard:
      goMapRoot->SetActive(true);
      ShowFooter();
      break;
    default:
      break;
  }
}

void MainGui::unfreeze() {
  imgScreen->picture = nullptr;
  goScreen->SetActive(false);
  UIStarter::Instance->bgCover->SetActive(false);
}

void MainGui::showLive() {
  unfreeze();
  goBg->SetActive(false);
  goMapRoot->SetActive(true);
  goUiRoot->SetActive(true);
}

void MainGui::releasePicture() {
  CameraHelper::Instance->rtSprite = CameraHelper::Instance->screenShot = nullptr;
}

}  // namespace citywalk
