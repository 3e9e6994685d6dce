#include "app/places/search/search_gui.hpp"

#include "app/town/area/place_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "app/town/records/click_poi_dto.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/settings/setting_service.hpp"
#include "framework/text/filter_help.hpp"

namespace citywalk {
HOST_COMPONENT(SearchGui);
HOST_COMPONENT(SearchItem);

void SearchItem::Show(const SearchData& place) {
  title->SetText(place.Name);
  adress->SetText(place.Adress);
}

void SearchGui::Init() {
  BaseGui::Init();
  FillsAgain = true;
  ctrl_ = CoreMgr().GetController<SearchCtrl>(CtrlName::SearchCtrl);
  searchField->onValueChanged.Add(this, [this](const std::string&) { search(); });
  OnClick("ClearContentBtn", {this, [this] { searchField->SetText(""); }});
  OnClick("CancleBtn", {this, [this] { GuiManager::Instance->Close(this); }}, "exit");
  OnClick("DeleteBtn", {this, &SearchGui::clearHistory});
}

Task<> SearchGui::OnInitDataStart(Scope& opening) {
  co_await ctrl_->GetSearchData();
  search();
  co_await BaseGui::OnInitDataStart(opening);
}

void SearchGui::OnDisappearStart() {
  ctrl_->ClearSearchData();
  searchField->SetText("");
}

void SearchGui::search() {
  std::string key(FilterHelp::Trimmed(searchField->Text()));
  auto& found = ctrl_->SearchPlace(key);
  bool hits = !key.empty() && !found.empty();
  clearContentBtn->SetActive(!searchField->Text().empty());
  key.empty() ? nullView->Hide() : nullView->Show(found, ctrl_->Known || hits);
  searchTableView->node().SetActive(hits);
  if (!hits) return showHistory();
  history->SetActive(false);
  beginning->SetActive(false);
  searchTableView->Fill(found, [this](const SearchData& place, Node& row) {
    row.Get<SearchItem>()->Show(place);
    OnRowTap(*this, row, [this, place] { go(place, true); });
  });
}

// The latest first
void SearchGui::showHistory() {
  auto* places = SettingService::Instance->GetSearchHistory();
  bool searched = !FilterHelp::IsBlank(searchField->Text()), known = places && !places->empty();
  history->SetActive(!searched && known);
  beginning->SetActive(!searched && !known);
  if (!history->ActiveSelf()) return;
  historyList->Fill(std::vector(places->rbegin(), places->rend()),
                    [this](const SearchData& place, Node& chip) {
                      chip.GetBelow<Label>()[0]->SetText(place.Name);
                      OnRowTap(*this, chip, [this, place] { go(place, false); });
                    });
  historyList->Get<AutoAdjustGridLayout>()->DelayToResetLayout();
}

void SearchGui::clearHistory() {
  SettingService::Instance->ClearSearchHistory();
  showHistory();
}

// A sight with something to explore is shown as that, if the line has it. Nobody waits to hear of it.
void SearchGui::go(const SearchData& place, bool remember) {
  GuiManager::Instance->Close(this);
  if (remember)
    SettingService::Instance->CacheSearchHistory(
        {.PlaceType = place.PlaceType, .PlaceId = place.PlaceId, .Name = place.Name});
  SendCommand(CtrlName::MainCtrl, CmdName::Main_ReadyToRefreshSearch);  // the header names it
  if (place.PlaceType != PlaceType::Place) {
    PostNotification(NotificationName::MainUpdatePlaceType,
                     {place.PlaceType});                       // what else there is of the kind
    PostNotification(NotificationName::HidePublicPlacePanel);  // waits below the map until it is asked for
    return ClickPoi(PointType::PublicPlace, place.PlaceId);
  }
  auto asked = PlaceService::Instance->GetPlaceExploreByPlaceId(place.PlaceId);
  auto link = asked.Done() ? asked.Value() : nullptr;
  bool found = link && LineService::Instance->dictAr.contains(link->explore_id);
  found ? ClickPoi(PointType::Explore, link->explore_id) : ClickPoi(PointType::Place, place.PlaceId);
}

}  // namespace citywalk
