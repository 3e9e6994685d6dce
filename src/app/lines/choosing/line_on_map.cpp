#include "app/lines/choosing/line_on_map.hpp"

#include "app/map/download/asset_bundle_load_ctrl.hpp"
#include "app/map/location/map_service.hpp"
#include "app/story/room/socket_module_helper.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {

void ExplainLineOnSite(bool onMap, const std::string& startPoint, Callback<> play) {
  if (onMap && MapService::Instance->IsUserPosInArea()) return play();
  std::string message =
      "我们是户外实景数字剧本，\n需要您到<color=#FFBA27>实景现场</color>开启剧本体验哦。\n"
      " \n如您还未到实景现场，也可提前预览哦。";
  if (!startPoint.empty())
    message += fmt::format("\n\n\n<color=#FF8305>当前剧本起始点位于\n{}</color>", startPoint);
  TipManager::Instance->ShowNewPop2({.message = message,
                                     .title = GeneralText::PopTitle1,
                                     .ok = "我知道了",
                                     .okAction = std::move(play),
                                     .cancleAction = [] {}});  // the back key begins nothing
}

void TakeLineFromMap(bool wholeArea) {
  ForgetLeftLine();
  Core::Instance->SendCommand(CtrlName::RouteStationCtrl, CmdName::Line_Cancle);
  if (wholeArea) Core::Instance->PostNotification(NotificationName::ScaleMapToAMin);
}

void CloseLineAndRoom() {
  SocketModuleHelper().SendRoomTmpLeaveRoom();  // the command forgets the room
  Core::Instance->SendCommandIfThere(CtrlName::RouteStationCtrl, CmdName::Line_Cancle, {1});
}

}  // namespace citywalk
