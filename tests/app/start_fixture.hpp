#pragma once
#include "../backend/fixture.hpp"
#include "app/account/login_ctrl.hpp"
#include "app/rewards/coins/activity_manager.hpp"
#include "app/start/start.hpp"
#include "app/town/lines/line_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"
#include "host/journey/sight.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The whole app, from its start scene on.
class StartTest : public BackendTest {
 protected:
  // `record` changes fields of the server's version record.
  void StartUp(const std::string& record = "") {
    if (!record.empty()) Server->Faults.Order("/index/version set " + record);
    Stage.AssetsFolder = PACKED_FILES "/app";
    Stage.DataFolder = Phone;
    Stage.Clock.SetDate(std::chrono::sys_days(std::chrono::year(2026) / 5 / 1));
    StartApp(Server->Url());
    RunFor(5);
  }
  ~StartTest() override { Core::Start = {}; }
  // As far as the main screen.
  void Enter() {
    StartUp(R"({"is_secret":false})");
    LoginCtrl::Instance().SetIsAgree(true);
    Click("Login");
    RunFor(5);
    // They would lie over the pages that they explain, and the gift over the map.
    for (auto guide : {GuideType::Mine, GuideType::Novice, GuideType::SwitchMap})
      SettingService::Instance->SetGuideComplete(guide);
    ActivityManager::Instance().Clear();
  }
  // As far as the first area's map, with its question for the position answered.
  void EnterMap() {
    ServePictures();
    Enter();
    for (int i = 0; i < 20 && !sight::FindText("确定"); ++i) RunFor(1);
    Click("确定");
    RunFor(2);
  }
  // On the map with the line whose stations hold one thing each.
  void EnterLine() {
    ServePictures();
    Enter();
    RunFor(5);
    LineService::Instance->ChooseLine(2);
    Core::Instance->SendCommand(CtrlName::MapCtrl, CmdName::UpdateItems, {true});
    RunFor(3);
  }
  // With the areas and pictures of the sample back end.
  void ServePictures() { Start("backend/data", {PACKED_FILES "/server/resources", PACKED_FILES "/server"}); }
  std::filesystem::path Phone = Folder / "phone";

  // A button, by its name or its text.
  void Click(std::string_view name) {
    Node* button = sight::Find(name);
    if (Label* label = button ? nullptr : sight::FindText(name)) button = label->node().Parent();
    ASSERT_TRUE(button) << name << " isn't shown";
    auto& taps = EventTriggerListener::Get(*button);
    taps.OnClick(button);
    taps.OnClickCallback(button);
  }
};

}  // namespace citywalk
