#include "app/lines/authoring/map_line_view.hpp"

#include "app/lines/authoring/map_line_ctr.hpp"
#include "app/town/area/map_pos_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(CityItem);
HOST_COMPONENT(MapLineView);

void CityItem::Show(const std::string& name, bool chosen, Callback<> onClick) {
  NameText->SetText(name);
  Toggle->SetActive(chosen);
  OnRowTap(*this, node(), std::move(onClick));
}

void MapLineView::Loaded() {
  BaseComponent::Loaded();
  MapLineCtr& editor = *MapLineCtr::Instance;
  onClick(addNewLineBtn, {this, [this] {
                            MapLineData().AddNewLine();
                            showLines();
                          }});
  onClick(deleteLinesBtn, {this, [this] {
                             MapLineData().DeleteLine();
                             showLines();
                           }});
  onClick(HideLineBtn, {&editor, &MapLineCtr::SwitchLine});
  onClick(openInputBtn, {this, [this] { gpsInputView->SetActive(true); }});
  onClick(cancleBtn, {this, [this] { gpsInputView->SetActive(false); }});
  onClick(recordBtn, {&editor, &MapLineCtr::StartRecording});
  onClick(sureBtn, {this, &MapLineView::create});
  onClick(OpenSearchViewBtn, {this, [this] { searchView->SetActive(true); }});
  onClick(cancleSearchBtn, {this, [this] { searchView->SetActive(false); }});
  onClick(searchBtn, {this, &MapLineView::search});
}

void MapLineView::onClick(Ref<Node> button, Callback<> action) {
  EventTriggerListener::Get(*button).OnClick.Add(this, [action](Node*) { action(); });
}

void MapLineView::show(const Node& panel) {
  for (auto& each : {normalView, editorBtn, recordingBar}) each->SetActive(each == &panel);
  searchView->SetActive(false);
}

// Where

void MapLineView::Refresh() {
  std::string code = MapLineData().LocalChooseCityCode(), area = MapLineData().CurChooseSceincName();
  citys->Fill(MapLineData().Citys, [&](const SharedCity& city, Node& row) {
    bool chosen = city->code == code;
    if (chosen) curCityName->SetText(city->name);
    row.Get<CityItem>()->Show(city->name, chosen, {this, [this, city, chosen] {
                                                     auto areas = MapLineData().GetScenics(city->code);
                                                     if (chosen || areas.empty()) return;
                                                     MapLineData().ChangeCity(city);
                                                     MapLineData().ChooseScenic(areas.front());
                                                     MapLineCtr::Instance->ShowArea();
                                                     Refresh();
                                                   }});
  });
  curScenicName->SetText(area);
  scenics->Fill(MapLineData().GetScenics(code), [&](const SharedScenic& scenic, Node& row) {
    bool chosen = scenic->name == area;
    row.Get<CityItem>()->Show(scenic->name, chosen, {this, [this, scenic, chosen] {
                                                       if (chosen) return;
                                                       MapLineData().ChooseScenic(scenic);
                                                       MapLineCtr::Instance->ShowArea();
                                                       Refresh();
                                                     }});
  });
  showLines();
}

// Lines

void MapLineView::showLines() {
  MapLineCtr::Instance->PosPanel->SetActive(false);  // its station may be another line's
  int index = 0;
  lines->Fill(MapLineData().CurScenicLines(), [&](const SiteList&, Node& row) {
    bool chosen = index == MapLineData().CurChooseLineIndex();
    std::string name = fmt::format("路线{}", index);
    if (chosen) lineName->SetText(name);
    CityItem& item = *row.Get<CityItem>();
    item.Show(name, chosen, {this, [this, index] {
                               MapLineData().ChooseLine(index);
                               showLines();
                             }});
    auto& ticked = MapLineData().DeleteLineIndexsCache;
    item.DeleteToggle->SetIsOnSilently(ticked.contains(index));
    item.DeleteToggle->onValueChanged.Clear();
    item.DeleteToggle->onValueChanged.Add(this, [index](bool on) {
      auto& ticked = MapLineData().DeleteLineIndexsCache;
      on ? void(ticked.insert(index)) : void(ticked.erase(index));
    });
    ++index;
  });
  MapLineCtr::Instance->RefreshLine();
}

void MapLineView::create() {
  if (!MapLineData().CreateLineByGps(gpsInput->Text())) return TipManager::Tell("请按“x,y|x,y”填写");
  gpsInputView->SetActive(false);
  showLines();
}

void MapLineView::search() {
  std::string place = gpsSearchInput->Text();
  if (!TwoNumbers(place)) return TipManager::Tell("请按“经度,纬度”填写");
  searchView->SetActive(false);
  int known = MapLineData().AddSite(place);
  if (known != -1) TipManager::Tell(fmt::format("该gps对应点位已存在地图上，为节点{}", known), 2);
  MapLineCtr::Instance->RefreshLine();
}

}  // namespace citywalk
