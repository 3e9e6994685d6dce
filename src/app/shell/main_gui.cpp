/*
 * Wires the main screen's buttons and fills it in while it opens. The user's data comes first,
 * then the default area, whose name is shown; the picture loads alongside without holding up
 * either. The area's download is requested only after the screen has appeared.
 */
#include "app/shell/main_gui.hpp"

#include "app/map/map_root_gui.hpp"
#include "app/points/lbs_service.hpp"
#include "app/shell/user_info_service.hpp"
#include "app/shell/user_service.hpp"
#include "framework/bus_names.hpp"
#include "framework/general_text.hpp"
#include "framework/gui_manager.hpp"
#include "framework/tip_manager.hpp"
#include "host/node_ref.hpp"
#include "ui/event_trigger_listener.hpp"

namespace citywalk {
HOST_COMPONENT(MainGui);

void MainGui::Init() {
  BaseGui::Init();
  IsBase = true;
  auto& refs = *Get<NodeRef>();
  EventTriggerListener::Get(*refs["Notes"]).OnClick.Add(this, [](Node*) {
    GuiManager::Instance->Open("ExampleGui");
  });
  EventTriggerListener::Get(*refs["Locate"]).OnClick.Add(this, [](Node*) {
    if (!MapRootGui::Instance->ShowUser()) TipManager::Instance->Toast("你现在不在这张地图上");
  });
  EventTriggerListener::Get(*refs["Logout"]).OnClick.Add(this, &MainGui::askToLogOut);
}

Task<> MainGui::OnInitDataStart(Scope& opening) {
  auto& users = *UserInfoService::Instance;
  // Without user data the labels and picture are left as they are, and the area is still loaded.
  if (auto user = co_await users.GetUserData()) {
    nickname->SetText(user->nickname);
    level->SetText(user->play_level.level_name);
    showHead(opening, user->headimg);
  }
  auto& places = *LBSService::Instance;
  co_await places.SetDefaultCityScenic();
  // Read after SetDefaultCityScenic has finished, since the current area may change in it. With no
  // area the label is emptied.
  area->SetText(places.CurrCityScenic() ? places.CurrCityScenic()->name : "");
  co_await BaseGui::OnInitDataStart(opening);
}

// Comes when it comes: nobody waits for the map because of it.
Task<> MainGui::showHead(Scope& opening, std::string address) {
  // The address is a copy because the caller's user record may be gone while this request still
  // runs.
  head->picture = co_await UserInfoService::Instance->GetHeadImg(address, 163);
  head->node().TouchLook();
}

void MainGui::OnAppearEnd() { SendCommand(CtrlName::AssetDownLoadCtrl, CmdName::DownloadArea); }

void MainGui::askToLogOut() {
  // The tap itself changes nothing; Logout is bound to the popup's OK action.
  TipManager::Instance->ShowNewPop1({.message = "确定要退出登录吗？",
                                     .title = GeneralText::PopTitle1,
                                     .okAction = {UserService::Instance.Get(), &UserService::Logout}});
}

}  // namespace citywalk
