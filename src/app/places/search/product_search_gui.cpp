#include "app/places/search/product_search_gui.hpp"

#include "app/common/common_service.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/text/filter_help.hpp"
#include "ui/lists/auto_adjust_grid_layout.hpp"
#include "ui/text/text_line_extensions.hpp"

namespace citywalk {
HOST_COMPONENT(SearchPackageGui);
HOST_COMPONENT(SearchTicketGui);
HOST_COMPONENT(SearchFineFoodGui);
HOST_COMPONENT(SearchPackageItem);

void SearchPackageItem::Show(const SearchResultItemDto& product, Scope& filling) {
  title->SetText(product.name);
  cachedTextures_.Show(filling, product.image, picture, 130, 130);
}

void ProductSearchGui::Init() {
  BaseGui::Init();
  FillsAgain = true;
  searchField->onEndEdit.Add(this, [this](const std::string&) { begin(); });
  resultEmpty->Retry = {this, [this] { begin(); }};
  OnClick("ClearContentBtn", {this, [this] {
                                searchField->SetText("");
                                begin();
                              }});
  OnClick("CancelBtn", {this, [this] { GuiManager::Instance->Close(this); }}, "exit");
  OnClick("DeleteBtn", {this, &ProductSearchGui::clearHistory});
}

Task<> ProductSearchGui::OnInitDataStart(Scope& opening) {
  words_ = co_await CommonService::Instance->GetSearchPackageData(kind_.Type);
  begin();
  co_await BaseGui::OnInitDataStart(opening);
}

// Words

void ProductSearchGui::showWords() {
  recommended->SetActive(!words_.recom.empty());
  hot->SetActive(!words_.hot.empty());
  searchHistory->SetActive(!words_.history_searchword.empty());
  showChips(*recoSearchList, words_.recom, 20);
  showChips(*hotSearchList, words_.hot, kind_.HotLetters);
  showChips(*historyList, {words_.history_searchword.rbegin(), words_.history_searchword.rend()}, 5,
            kind_.HistoryOnlyFills);
}

void ProductSearchGui::showChips(ItemList& list, const std::vector<std::string>& words, int letters,
                                 bool onlyFills) {
  list.Fill(words, [=, this](const std::string& word, Node& chip) {
    chip.GetBelow<Label>()[0]->SetText(TextLineExtensions::SetTextCount(word, letters));
    OnRowTap(*this, chip, [=, this] {
      searchField->SetText(word);
      onlyFills ? searchField->Focus() : begin();
    });
  });
  list.Get<AutoAdjustGridLayout>()->DelayToResetLayout();
}

Task<> ProductSearchGui::clearHistory() {
  if (!co_await CommonService::Instance->ClearHistoryData(kind_.Type)) co_return;
  words_.history_searchword.clear();
  showWords();
}

// Results

// Whoever leaves the field for one of its results finds them where they were.
void ProductSearchGui::begin() {
  std::string key(FilterHelp::Trimmed(searchField->Text()));
  if (resultView->ActiveSelf() && key == found_) return;
  searching_.End();  // the newest word counts
  search(searching_, key);
}

Task<> ProductSearchGui::search(Scope& searching, std::string key) {
  clearContentBtn->SetActive(!key.empty());
  start->SetActive(key.empty());
  resultView->SetActive(false);
  resultEmpty->Hide();
  if (key.empty()) co_return showWords();
  auto cities = co_await CommonService::Instance->SearchByKeyword(key, kind_.Type);
  resultEmpty->Show(cities);
  if (!cities) co_return;
  std::erase(words_.history_searchword, key);
  words_.history_searchword.push_back(key);
  found_ = key;
  resultView->SetActive(!cities->empty());
  tableView->Fill(*cities, [this](const SearchResultDto& city, Node& row) {
    row.Child(0)->Get<Label>()->SetText(city.city_name);
    row.Child(1)->Get<ItemList>()->Fill(
        city.list, [this](const SearchResultItemDto& product, Node& cell, Scope& filling) {
          cell.Get<SearchPackageItem>()->Show(product, filling);
          OnRowTap(*this, cell, [this, product] {
            if (*kind_.DetailGui)
              GuiManager::Instance->Open(kind_.DetailGui, {product.id, product.name, product.image});
          });
        });
  });
}

}  // namespace citywalk
