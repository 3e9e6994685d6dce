#include "app/newcomers/guides/experience_guide.hpp"

#include "app/guide/arrival/arrive_remind_gui.hpp"
#include "app/town/guide_ctrl.hpp"
#include "app/town/lines/route_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/general_text.hpp"
#include "host/tasks/waits.hpp"

namespace citywalk {
HOST_COMPONENT(ExperienceGuide);

void ExperienceGuide::OnCreate() {
  Core::Instance->AddObserver(NotificationName::Guide_ExperienceEnd, {this, &ExperienceGuide::ended});
}

void ExperienceGuide::SetData(const Args& data) {
  GuideViewBase::SetData(data);
  begin(data.Get<int>(1, -1));
}

// What follows covers the screen itself, so the guide makes room as soon as it has come.
Task<> ExperienceGuide::begin(int exploration) {
  co_await NextFrame();
  CloseGuide();
  if (exploration < 0) exploration = co_await RouteService::Instance->GetExperiencePlaceId();
  GuiManager::Instance->Open<ArriveRemindGui>(
      {Arrival{.Kind = PopupType::ExplorePoint, .Id = exploration, .IsExperience = true}});
}

// The walk at home goes on by itself.
void ExperienceGuide::ended() {
  if (GuideCtrl::TravelGuideRuns()) return leave();
  TipManager::Instance->ShowNewPop1({.message = "模拟体验已结束",
                                     .title = GeneralText::PopTitle1,
                                     .ok = "再次体验",
                                     .cancle = "确认关闭",
                                     .okAction = {this,
                                                  [this] {
                                                    leave();
                                                    begin(-1);
                                                  }},
                                     .cancleAction = {this, &ExperienceGuide::leave}});
}

void ExperienceGuide::leave() {
  for (const char* page : {"FigureDetailGui", "SetmealDetailGui"}) GuiManager::Instance->Close(page);
}

}  // namespace citywalk
