#include "app/guide/arrival/massion_popup.hpp"

#include "app/points/layers/click_poi_dto.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(MassionPopup);

namespace {

constexpr const char* kCards = "SetmealDetailGui";
enum Action { kNone, kToPoint = 2, kToCards };

// Cards can be looked at once their page exists.
int ActionOf(const TriggerBehavior& mission) {
  bool known =
      mission.button_func == kToPoint || (mission.button_func == kToCards && ComponentType::Find(kCards));
  return known ? mission.button_func : kNone;
}

PointType KindOf(int poi_type) {
  if (poi_type == 1) return PointType::Place;
  if (poi_type == 3) return PointType::Site;
  return poi_type == 4 ? PointType::Expert : PointType::Explore;
}

}  // namespace

void MassionPopup::OnCreate() {
  ArrivalPanel::OnCreate();
  onClick(massionBtn, {this, &MassionPopup::goOn});
}

void MassionPopup::show(Scope& opening) {
  constexpr int kMost = 1500;
  showFirstPage(opening, kMost);
  if (arrival().FirstPage()) PlayPage(opening, *arrival().FirstPage());
  int action = ActionOf(behavior());
  massionBtn->GetBelow<Label>().front()->SetText(action == kToCards   ? "查看卡片"
                                                 : action == kToPoint ? "立即前往"
                                                                      : "收起");
}

void MassionPopup::goOn() {
  const TriggerBehavior mission = behavior();
  GuiManager& screens = *GuiManager::Instance;
  for (const char* cards : {"FigureDetailGui", "AllFigureGui"}) screens.Close(cards);
  ClosePopup();
  if (ActionOf(mission) == kToPoint) ClickPoi(KindOf(mission.poi_type), mission.poi_point);
  if (ActionOf(mission) == kToCards) screens.Open(kCards, {SettingService::Instance->ChooseUserLineId()});
}

}  // namespace citywalk
