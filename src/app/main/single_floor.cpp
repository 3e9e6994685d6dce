#include "app/main/single_floor.hpp"

#include "app/main/main_gui_floor.hpp"
#include "app/map/screen/map_ctrl.hpp"
#include "app/town/area/lbs_service.hpp"
#include "framework/screens/event_trigger_listener.hpp"

namespace citywalk {
HOST_COMPONENT(SingleFloor);

// The row may have shown another area's floor.
void SingleFloor::Init(const MapFloorLayer& mapFloorLayer, MainGuiFloor* bar) {
  mainGuiFloor = bar;
  order = mapFloorLayer.floor_order;
  isGroundFloor = false;
  line->SetActive(true);
  SetNotSelect(false);
  floorNum->SetText(mapFloorLayer.floor_name);
  auto& taps = EventTriggerListener::Get(floorNum->node()).OnClick;
  taps.Clear();
  taps.Add(this, &SingleFloor::SelectFloor);
}

void SingleFloor::SelectFloor(Node* tapped) {
  if (isSelect) return;
  mark(true);
  mainGuiFloor->SetNotSelect(order);
  if (!isGroundFloor) moveLine(-56);
  if (tapped) MapCtrl::EnterFloor(order);
}

void SingleFloor::SetNotSelect(bool isMoveLine) {
  mark(false);
  moveLine(isMoveLine ? -40 : -48);
}

void SingleFloor::IsGroundFloor() {
  isGroundFloor = true;
  line->SetActive(false);
}

void SingleFloor::SetStartFloor() {
  auto& current = LBSService::Instance->CurrCityScenic();
  mark(current && current->floor_order == order);
  if (!isGroundFloor) moveLine(-56);
  if (!isSelect) moveLine(-40);
}

void SingleFloor::mark(bool chosen) {
  isSelect = chosen;
  select->SetActive(chosen);
  floorNum->SetFontSize(chosen ? 38 : 30);
}

void SingleFloor::moveLine(float y) { line->SetAnchoredPosition({line->AnchoredPosition().x, y}); }

}  // namespace citywalk
