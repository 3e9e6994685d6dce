#include "app/points/area/change_city_gui.hpp"

#include "app/map/location/location_manager.hpp"
#include "app/points/area/change_city_item.hpp"
#include "app/points/area/switch_city.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_header.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(ChangeCityGui);

void ChangeCityGui::Init() {
  BaseGui::Init();
  Header->DoClose = false;
  Header->BackHandle = {this, &ChangeCityGui::back};
}

// Nobody has to choose from an empty page.
void ChangeCityGui::back() {
  if (!LBSService::Instance->CurrCityCode() && !empty->Shown())
    return TipManager::Instance->Toast("请选择城市！");
  GuiManager::Instance->Close(this);
}

Task<> ChangeCityGui::OnInitDataStart(Scope& opening) {
  CityList cities = co_await LBSService::Instance->GetCityList();
  empty->Show(cities);
  allCityView->Fill(
      cities ? *cities : std::vector<SharedCity>(),
      [this](const SharedCity& city, Node& row, Scope& filling) { drawCity(city, row, filling); });
  locate(opening);
  co_await BaseGui::OnInitDataStart(opening);
}

// The row has its room while it is asked for, so that the cities don't move away from a finger.
Task<> ChangeCityGui::locate(Scope& opening) {
  LocationManager::Instance().PermissionLocation();
  auto asked = LBSService::Instance->GetCityRegeo();
  location->SetActive(asked.Running());
  location->SetScale(0);
  SharedCity city = co_await asked;
  if (!city) co_return;
  drawCity(city, *location, opening);
  location->SetActive(true);
  location->SetScale(1);
}

void ChangeCityGui::drawCity(const SharedCity& city, Node& row, Scope& filling) {
  auto& item = *row.Get<ChangeCityItem>();
  item.InitData({city}, filling);
  item.OnChoose = {this, [this](SharedCity chosen) {
                     choosing_.Stop();
                     choosing_ = choose(std::move(chosen), Opening());
                   }};
}

// The choice is seen at once, though the city's areas are still to come.
Task<> ChangeCityGui::choose(SharedCity city, Scope& opening) {
  mark(city);
  if (co_await SwitchCity(city, opening)) co_return GuiManager::Instance->Close(this);
  mark(LBSService::Instance->CurrCityCode());
}

void ChangeCityGui::mark(const SharedCity& city) {
  for (auto* item : allCityView->node().GetBelow<ChangeCityItem>()) item->Mark(city);
}

}  // namespace citywalk
