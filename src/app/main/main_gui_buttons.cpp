#include "app/account/user_service.hpp"
#include "app/main/main_gui.hpp"
#include "app/map/location/location_manager.hpp"
#include "app/map/location/map_service.hpp"
#include "app/story/room/socket_module_helper.hpp"
#include "app/town/lines/line_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/kernel/event_records.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/app_config.hpp"
#include "framework/settings/setting_service.hpp"
#include "framework/text/general_text.hpp"
#include "host/device/device.hpp"
#include "host/input/clipboard.hpp"
#include "host/stage/node_ref.hpp"

namespace citywalk {

void MainGui::wireButtons() {
  OnClick("LocateBtn", {this, &MainGui::locate});
  OnClick("LocationForTestBtn", {this, [this] {
                                   PostNotification(NotificationName::ClickMainpageBtnEvent,
                                                    {MainBtnType::ClickVirtualLoc});
                                 }});
  OnClick("DirectionHint", {this, [this] { PostNotification(NotificationName::MapDiretionHint, {false}); }});
  OnClick("PublicPlaceFooter", {this, [this] {
                                  publicPlaceFooter->SetActive(false);
                                  PostNotification(NotificationName::MainUpdatePlaceType);
                                }});
  OnClick("Chat", {this, &MainGui::askForChat});
  if (Core::ReMult) {
    OnClick("MutiBtn", [] { GuiManager::Instance->Open("RoleSelectGui"); });
    OnClick("DisMutiBtn", {this, &MainGui::openVote});
  }

  auto forMembers = [this](const char* button, Callback<> action) {
    OnClick(button, [action] {
      if (!UserService::Instance->IsVisitor(true)) action();
    });
  };
  for (auto [button, screen] : {std::pair("ScenicSpotCardsBtn", "JourneyFigureGui"),
                                {"CluesListBtn", "CluesGui"},
                                {"ExchangeCluesBtn", "CluesExchangeGui"}})
    forMembers(button, [screen] { GuiManager::Instance->Open(screen); });
  forMembers("SwitchPackageBtn", {this, [this] {
                                    PauseUI();
                                    GuiManager::Instance->Open("PlayListGui");
                                  }});
  forMembers("ScenicSpotListsBtn", {this, &MainGui::openLines});
  forMembers("FigureSetMealBtn", {this, &MainGui::openSetMeal});

  // What others show and hide
  auto shownBy = [this](const char* notification, const Ref<Node>& shown) {
    AddObserver(notification, {this, [shown](const Args& args) { shown->SetActive(args.Get<bool>(0)); }});
  };
  shownBy(NotificationName::MapDiretionHint, directionHint);
  shownBy(NotificationName::Main_SliderBtns, goSiderBtns);
  AddObserver(NotificationName::MainSetPublicPlaceListHeader,
              {this, [this](const Args& args) {
                 if (args.Empty() || args[0].Holds<bool>())
                   return publicPlaceFooter->SetActive(args.Get<bool>(0));
                 std::string text = args.Get<std::string>(0);
                 std::ranges::transform(text, text.begin(), tolower);
                 publicPlaceFooter->SetActive(text == "true");
               }});
  AddObserver(NotificationName::CloseVirtualLocation,
              {this, [this](const Args&) { CloseLocationForTestBtn(!locationForTestBtn->ActiveSelf()); }});
}

void MainGui::locate() {
  MapService& map = *MapService::Instance;
  if (!map.IsLocationService) return LocationManager::Instance().TellUnknown("未检测到您的位置");
  if (!map.IsUserPosInArea()) return TipManager::Instance->Toast("这张地图上看不到您的位置");
  PostNotification(NotificationName::ClickMainpageBtnEvent, {MainBtnType::ClickLocalize});
}

void MainGui::openLines() {
  PauseUI(true);
  SendCommand(CtrlName::RouteStationCtrl, CmdName::Line_OpenPanel,
              {RefreshRouteStationEvent{.ViewType = LinePanelType::List}});
}

void MainGui::openSetMeal() {
  LineService& lines = *LineService::Instance;
  if (lines.WaitsForRoles()) return TipManager::Instance->Toast("当前多人本暂未匹配");
  GuiManager::Instance->Open("SetmealDetailGui", {SettingService::Instance->ChooseUserLineId()});
}

void MainGui::openVote() {
  SocketModuleHelper().SendPollOpenTicket();
  if (Core::ReMoniJudge) GuiManager::Instance->Open("RoleJudgeGui");
}

void MainGui::askForChat() {
  const std::string& account = Config().Contact.WeChatAccount;
  TipManager::Instance->ShowNewPop2(
      {.message = fmt::format("添加官方客服微信，随时为您解答游玩中的问题\n{}", account),
       .title = APP_NAME "微信官方客服",
       .ok = "复制微信号添加朋友",
       .okAction = {this,
                    [this, account] {
                      SetClipboardText(account);
                      JumpWechat();
                    }},
       .closeShow = true});
}

void MainGui::JumpWechat() { host().Device.onNotice("微信号已复制，请打开微信添加"); }

void MainGui::showLineButtons() {
  auto& line = LineService::Instance->MapLine();
  auto& refs = *Get<NodeRef>();
  refs["FigureSetMealBtn"]->SetActive(line != nullptr);
  cluesListBtn->SetActive(line && line->is_clue == 1);
  invitation_.Stop();
  invitation_ = inviteToLines();
}

// Whoever has no line yet reads where they are.
Task<> MainGui::inviteToLines() {
  LineService& lines = *LineService::Instance;
  bool invites = !lines.HaveRouteLine() && co_await lines.AnyToChoose();
  (*Get<NodeRef>())["LinesHint"]->SetActive(invites);
}

}  // namespace citywalk
