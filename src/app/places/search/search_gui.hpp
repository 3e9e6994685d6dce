#pragma once
#include "app/places/search/search_ctrl.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/input_field.hpp"
#include "host/text/label.hpp"
#include "ui/lists/auto_adjust_grid_layout.hpp"
#include "ui/lists/irregular_table_view.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

class SearchItem : public Component {
 public:
  void Show(const SearchData& place);

 private:
  Ref<Label> title, adress;
  FIELDS(SearchItem, Component, title, adress)
};

// Where is it? A place that is picked is shown on the map.
class SearchGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearEnd() override { searchField->Focus(); }
  void OnDisappearStart() override;

 private:
  void search();
  void showHistory();
  void clearHistory();
  void go(const SearchData& place, bool remember);

  Ref<InputField> searchField;
  Ref<IrregularTableView> searchTableView;
  Ref<Node> clearContentBtn, history, beginning;
  Ref<ListNote> nullView;
  Ref<ItemList> historyList;
  FIELDS(SearchGui, BaseGui, searchField, searchTableView, clearContentBtn, nullView, history, beginning,
         historyList)
  Ref<SearchCtrl> ctrl_;
};

}  // namespace citywalk
