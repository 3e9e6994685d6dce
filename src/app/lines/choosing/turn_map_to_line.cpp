#include "app/lines/choosing/turn_map_to_line.hpp"

#include "app/lines/choosing/line_on_map.hpp"
#include "app/map/screen/map_ctrl.hpp"
#include "app/town/lines/line_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {

void TurnMapToLine() {
  Core& core = *Core::Instance;
  LineService::Instance->ShowRouteGuide = true;
  MapCtrl::Instance->SetSwitchLineState(true);
  MapCtrl::Instance->currMapLineId = -1;  // the line that is on the map may be chosen again, or given up
  core.PostNotification(NotificationName::OpenMainFooterPanel, {FooterPanelType::Main, true});
  if (MapCtrl::Instance->LoadMap()) {
    core.SendCommand(CtrlName::MapCtrl, CmdName::MapClearMap);
    core.SendCommand(CtrlName::MapCtrl, CmdName::UpdatePlaceType, {PlaceType::Site});
  }
  core.PostNotification(NotificationName::Line_Audio_Open, {true});
  core.PostNotification(NotificationName::Line_ClosePanel);
  core.PostNotification(NotificationName::MainClearPlaceType);
  core.SendCommand(CtrlName::AutoVoiceCtrl, CmdName::Voice_StopPlayAudio);
  core.SendCommand(CtrlName::RouteStationCtrl, CmdName::Line_ResetTravelInfo);
  GuiManager::Instance->ClosePages();
}

void StartLine(int userLineId, int start) {
  LineService::Instance->CutOverLine(userLineId, start);
  SettingService::Instance->SetOwnLine(userLineId, false);
  GoOnWithLine(userLineId);
}

void GoOnWithLine(int userLineId) {
  LineService& lines = *LineService::Instance;
  if (lines.HaveRouteLine() && !lines.IsLineChoose(userLineId))
    CloseLineAndRoom();  // its end would forget the new one
  SettingService& settings = *SettingService::Instance;
  settings.SetIsCustomLine(settings.IsOwnLine(userLineId));
  lines.ChooseLine(userLineId);
  TurnMapToLine();
}

}  // namespace citywalk
