#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/input_field.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "records/goods.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

class SearchPackageItem : public Component {
 public:
  void Show(const SearchResultItemDto& product, Scope& filling);

  Ref<RawImage> picture;
  Ref<Label> title;
  FIELDS(SearchPackageItem, Component, picture, title)

 private:
  Texture2DCacheTools::Names cachedTextures_;
};

// Searches the shop by a word. The server knows what was searched for before.
class ProductSearchGui : public BaseGui {
 public:
  struct Kind {
    SearchType Type;
    const char* DetailGui;          // where a result leads, with the product's id; tickets have no page
    int HotLetters = 20;            // that are seen of a word; so many fit into a line
    bool HistoryOnlyFills = false;  // an old word can be changed before it is searched for
  };
  explicit ProductSearchGui(Kind kind) : kind_(kind) {}
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override { searchField->SetText(""); }

 private:
  void begin();
  void showWords();
  void showChips(ItemList& list, const std::vector<std::string>& words, int letters, bool onlyFills = false);
  Task<> search(Scope& searching, std::string key);
  Task<> clearHistory();

  Ref<InputField> searchField;
  Ref<Node> clearContentBtn, start, recommended, hot, searchHistory, resultView;
  Ref<ListNote> resultEmpty;
  Ref<ItemList> recoSearchList, hotSearchList, historyList, tableView;
  FIELDS(ProductSearchGui, BaseGui, searchField, clearContentBtn, start, recommended, hot, searchHistory,
         resultView, resultEmpty, recoSearchList, hotSearchList, historyList, tableView)
  Kind kind_;
  SearchDto words_;
  std::string found_;  // whose results are seen
  Scope searching_{*this};
};

class SearchPackageGui : public ProductSearchGui {
 public:
  SearchPackageGui()
      : ProductSearchGui(
            {.Type = SearchType::SetMeal, .DetailGui = "PackageDetailGui", .HistoryOnlyFills = true}) {}
};
class SearchTicketGui : public ProductSearchGui {
 public:
  SearchTicketGui() : ProductSearchGui({.Type = SearchType::Ticket, .DetailGui = ""}) {}
};
class SearchFineFoodGui : public ProductSearchGui {
 public:
  SearchFineFoodGui()
      : ProductSearchGui({.Type = SearchType::FineFood, .DetailGui = "FoodDetailGui", .HotLetters = 5}) {}
};

}  // namespace citywalk
