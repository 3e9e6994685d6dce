#include "app/points/area/change_city_gui.hpp"

#include "app/map/location/location_manager.hpp"
#include "framework/developer/debugger.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_header.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(ChangeCityGui);

void ChangeCityGui::Init() {
  BaseGui::Init();
  Header->DoClose = false;
  Header->BackHandle = {this, &ChangeCityGui::back};
}

// Nobody has to choose from an empty page.
void ChangeCityGui::back() {
  if (!LBSService::Instance->CurrCityCode() && !empty->ActiveSelf())
    return TipManager::Instance->Toast("请选择城市！");
  GuiManager::Instance->Close(this);
}

Task<> ChangeCityGui::OnInitDataStart(Scope& opening) {
  CityList cities = co_await LBSService::Instance->GetCityList();
  empty->SetActive(!cities || cities->empty());
  allCityView->Fill(cities ? *cities : std::vector<SharedCity>(),
                    [this](const SharedCity& city, Node& row) { drawCity(city, row); });
  location->SetActive(false);
  locate(opening);
  co_await BaseGui::OnInitDataStart(opening);
}

Task<> ChangeCityGui::locate(Scope& opening) {
  LocationManager::Instance().PermissionLocation();
  SharedCity city = co_await LBSService::Instance->GetCityRegeo();
  if (!city) co_return;
  drawCity(city, *location);
  location->SetActive(true);
}

void ChangeCityGui::drawCity(const SharedCity& city, Node& row) {
  auto& current = LBSService::Instance->CurrCityCode();
  for (Label* label : row.GetBelow<Label>())
    if (label->node().Name() == "Text") label->SetText(city->name);
  row.FindDeep("Chosen")->SetActive(current && current->code == city->code);
  EventTriggerListener::Get(row).OnClickCallback = {this, [this, city](Node*) {
                                                      choosing_.Stop();
                                                      choosing_ = choose(city, Opening());
                                                    }};
}

Task<> ChangeCityGui::choose(SharedCity city, Scope& opening) {
  auto& lbs = *LBSService::Instance;
  if (lbs.CurrCityCode() && lbs.CurrCityCode()->code == city->code)
    co_return GuiManager::Instance->Close(this);
  ScenicList scenics = co_await lbs.GetScenicsByCity(city->code);
  if (!scenics) co_return TipManager::Instance->Toast(GeneralText::NetFailTip);  // and can be tried again
  lbs.SetCurrCityCode(city);
  lbs.ScenicsList = scenics;
  if (scenics->empty()) {
    Debugger::Log("{}没有配置景区", city->name);
  } else {
    auto usual = lbs.GetScenicsDtoByIdx(Core::ReDefaultCityIndex);
    lbs.SetCurrCityScenic(usual ? usual : scenics->front());
  }
  Core& core = CoreMgr();
  core.SendCommand(CtrlName::CommonCtrl, CmdName::SelfGuidedTour_ChangeCity, {city});
  core.SendCommandIfThere(CtrlName::SelfGuidePackageCtrl, CmdName::Package_RefreshStore,
                          {city, lbs.CurrCityScenic()});
  core.SendCommand(CtrlName::MineCtrl, CmdName::UpdateOrderSum);
  core.SendCommandIfThere(CtrlName::RouteStationCtrl, CmdName::Line_Cancle);
  core.SendCommandIfThere(CtrlName::AutoVoiceCtrl, CmdName::Voice_StopPlayAudio);
  core.ResetCtrl();
  GuiManager::Instance->Close(this);
}

}  // namespace citywalk
