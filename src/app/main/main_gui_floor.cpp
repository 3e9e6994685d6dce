#include "app/main/main_gui_floor.hpp"

#include "framework/developer/debugger.hpp"
#include "framework/kernel/area.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/utils/utils.hpp"
#include "host/layout/arranger.hpp"

namespace citywalk {
HOST_COMPONENT(MainGuiFloor);

void MainGuiFloor::OnCreate() {
  Core::Instance->AddObserver(NotificationName::SelfGuidedTour_ChangeScenic, {this, &MainGuiFloor::Init});
}

void MainGuiFloor::Init() {
  node().SetActive(false);
  auto current = area().Current();
  if (!current || current->floor_infos.empty()) return;
  SetFloorBg();
  singleFloors.clear();
  std::ranges::sort(current->floor_infos, std::greater(), &MapFloorLayer::floor_order);
  itemList->Fill(current->floor_infos, [this](const MapFloorLayer& floor, Node& row) {
    singleFloor = row.Get<SingleFloor>();
    singleFloors.push_back(singleFloor);
    singleFloor->Init(floor, this);
    if (CoreSettings::DebugFloor) Debugger::Log("floor {}: {}", floor.floor_order, floor.floor_id);
    if (floor.floor_order == 1) singleFloor->IsGroundFloor();
  });
  int chosen = Utils::GetIndexByCityScenics(*current);
  singleFloors[chosen]->SelectFloor();
  if (singleFloors.size() == 1) return;
  LayOutNow(rows->node());
  rows->SetVerticalNormalizedPosition(1 -
                                      float(chosen) / float(singleFloors.size() - 1));  // so it is in view
}

void MainGuiFloor::SetStartFloor() {
  for (auto& floor : singleFloors) floor->SetStartFloor();
}

// The line above the mark makes room for it.
void MainGuiFloor::SetNotSelect(int order) {
  for (auto& floor : singleFloors) {
    if (floor->order != order) floor->SetNotSelect(false);
    if (order != std::ssize(singleFloors) && floor->order == order + 1) floor->SetNotSelect(true);
  }
}

void MainGuiFloor::SetFloorBg() {
  auto current = area().Current();
  size_t count = current ? current->floor_infos.size() : 0;
  node().SetActive(count > 0);
  const SharedPicture* grounds[] = {&floor2, &floor3, &floor4, &floor5};
  if (count >= 2) floorBg->picture = *grounds[std::min<size_t>(count, 5) - 2];  // what is more scrolls
  floorBg->SetNativeSize();
  node().SetSize(floorBg->node().Size());
}

}  // namespace citywalk
