#pragma once
#include "app/ar/cards/item_ctrl.hpp"
#include "framework/screens/base_gui.hpp"
#include "ui/choices/toggle_group_panel.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

// The backpack: all cards of the area, a tab for each kind. May be opened with the tab's ToggleType.
class AllFigureGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearEnd() override;

 private:
  void show(int tab);

  Ref<ToggleGroupPanel> tabs;
  Ref<ItemList> cards;
  Ref<Node> expBtn;
  Ref<ListNote> empty;
  FIELDS(AllFigureGui, BaseGui, tabs, cards, empty, expBtn)
};

}  // namespace citywalk
