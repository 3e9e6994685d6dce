#include "app/lines/service/line_service.hpp"
#include "app/main/main_footer.hpp"
#include "app/main/main_gui.hpp"
#include "app/map/location/map_service.hpp"
#include "app/rewards/guides/guide_ctrl.hpp"
#include "app/start/ui_starter.hpp"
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

// The simulated walk drives the map itself.
bool TravelGuideRuns() {
  auto* guide = Core::Instance->GetController<GuideCtrl>(CtrlName::GuideCtrl);
  return guide && guide->EnableTravelGuide;
}

}  // namespace

void MainGui::PauseUI() {
  if (TravelGuideRuns()) return;
  IsPauseDone = false;
  goScreen->SetActive(false);
  (CoreMgr().FigureDetailState == 2 ? UIStarter::Instance->bgCover : goBg)->SetActive(true);
  prepareForPicture();
  freeze();
  IsPauseDone = true;
}

void MainGui::prepareForPicture() {
  StateCell& sub = CoreMgr().FigureDetailSubState;
  BaseGui* meal = GuiManager::Instance->GetGui("SetmealDetailGui");
  switch (CoreMgr().FigureDetailState) {
    case 0:
      if (sub == 0 || sub == 2 || sub == 3) goMapRoot->SetActive(true);
      break;
    case 1:
      if (!meal) {
        goMapRoot->SetActive(true);
        ShowFooter();
      }
      if (sub == 3) {
        HidePage("FigureDetailGui");
        HidePage("FigureSetMealGui");
      }
      if (sub == 0 || sub == 3) ShowPage("SetmealDetailGui");
      break;
    case 2:
      HidePage("FigureDetailGui");
      if (sub == 3) HidePage("FigureSetMealGui");
      break;
    case 3:
      HidePage("AllFigureGui");
      HidePage("FigureDetailGui");
      sub = meal && meal->node().ActiveSelf() ? 1 : 0;
      if (sub == 1) break;
      goMapRoot->SetActive(true);
      ShowFooter();
      break;
    case 5:
      break;
    case 6:
      goMapRoot->SetActive(true);
      ShowFooter();
      break;
    case 7:
      goMapRoot->SetActive(true);
      break;
    case 8:
      goMapRoot->SetActive(true);
      goUiRoot->SetActive(true);
      break;
    default:
      HidePage("AllFigureGui");
  }
}

void MainGui::freeze() {
  auto& camera = *CameraHelper::Instance;
  imgScreen->picture = camera.rtSprite = camera.CaptureCamera();
  goScreen->SetActive(true);
  for (auto& live : {goBg, goMapRoot, goUiRoot}) live->SetActive(false);

  int sub = CoreMgr().FigureDetailSubState;
  switch (CoreMgr().FigureDetailState) {
    case 1:
      if (CoreMgr().MonitAr != 0) HidePage("FigureSetMealGui");
      if (sub == 0 || sub == 2) HidePage("SetmealDetailGui");
      ShowFooter(false);
      break;
    case 2:
      ShowFooter(false);
      sub == 3 ? HidePage("FigureDetailGui") : ShowPage("FigureDetailGui");
      break;
    case 3:
    case 6:
    case 7:
      ShowFooter(false);
      break;
    default:
      break;
  }
}

void MainGui::ResumeUI() {
  MapService::Instance->cacheArriveSiteId = MapService::Instance->cacheArriveExpertId = -1;
  if (TravelGuideRuns()) return;
  LineService& lines = *LineService::Instance;
  if (!lines.IsMutiPlay()) goMutlBtn->SetActive(false);
  SetExchangeCluesBtnActive(lines.IsMutiPlay() && lines.RoleId != 0);

  int state = CoreMgr().FigureDetailState, sub = CoreMgr().FigureDetailSubState;
  if (state == 2 && (sub == 1 || sub == 3)) {
    unfreeze();
    return goUiRoot->SetActive(true);
  }
  if ((state == 1 || state == 2) && sub == 0) showLive();
  if (state == 1) return;
  if (state == 3) {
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
    case 2:
      ShowFooter();
      break;
    case 5:
      ShowPage("AllFigureGui");
      break;
    case 7:
    case 10:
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

// A map that is being rebuilt is shown when it is ready.
void MainGui::showLive() {
  unfreeze();
  goBg->SetActive(false);
  if (CoreMgr().ChangeMapState == 0) goMapRoot->SetActive(true);
  goUiRoot->SetActive(true);
}

void MainGui::releasePicture() {
  CameraHelper::Instance->rtSprite = CameraHelper::Instance->screenShot = nullptr;
}

}  // namespace citywalk
