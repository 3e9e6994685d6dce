#pragma once
#include "host/controls/toggle.hpp"
#include "host/text/label.hpp"
#include "ui/choices/toggle_type.hpp"
#include "ui/lists/page_table_view.hpp"
#include "ui/lists/table_view.hpp"

namespace citywalk {

// One tab: its toggle, whose parent takes the taps, and perhaps a list that starts anew with it.
struct TogglePanelView {
  citywalk::ToggleType ToggleType = ToggleType::None;
  Ref<citywalk::Toggle> Toggle;
  Ref<PageTableView> PageView;
  Ref<citywalk::TableView> TableView;
  std::string ExtraData;  // a key of the screen's own
};
BOOST_DESCRIBE_STRUCT(TogglePanelView, (), (ToggleType, Toggle, PageView, TableView, ExtraData))

// A strip of tabs: those that the layout lists, else all toggles in the strip.
//
//   tabs->OnClick = {this, &OrderGui::ShowTab};  // (int position)
//   tabs->Init();
//   tabs->Choose(0);
//
// Tabs that come from the server are made of the template of an ItemList beside the strip:
//
//   tabs->Fill(categories, &CategoryDto::name);  // in place of Init, as often as they change
class ToggleGroupPanel : public Component {
 public:
  // Prepare, after the callbacks are set. `name` and `key` are members of a record or calls that take it.
  void Init();
  template <class Records, class Name>
  void Fill(const Records& records, Name name) {
    Fill(records, name, [](auto&) { return ""; });
  }
  template <class Records, class Name, class Key>
  void Fill(const Records& records, Name name, Key key) {
    std::vector<Category> categories;
    for (auto& record : records)
      categories.push_back({std::invoke(name, record), fmt::to_string(std::invoke(key, record))});
    fill(categories);
  }

  // Choose, also the present one again. A tab that isn't there leaves none chosen.
  void Choose(int position);
  void ChooseType(ToggleType toggleType) { Choose(find(&TogglePanelView::ToggleType, toggleType)); }
  void ChooseTypeByExtraData(const std::string& extraData);
  void ChooseTypeByLastExtraData();
  void Reset();  // empties the lists

  int Current() const { return current_; }  // -1: none
  TogglePanelView& View(int position) { return PanelViews.at(position); }
  TogglePanelView& GetCurView() { return View(current_); }
  void SetTableViewActive(int position, bool isActive);

  Callback<int> InitToggleCallback;  // each tab's position
  Callback<int> OnClick;             // of the tab that was chosen
  ToggleType CurToggleType = ToggleType::None;

  std::vector<TogglePanelView> PanelViews;
  bool OnlyOneView = true;  // all tabs share their list, so none is shown or hidden
  bool TellsAgain = false;  // a tap on the present tab counts too
  FIELDS(ToggleGroupPanel, Component, PanelViews, OnlyOneView, TellsAgain)

 private:
  struct Category {
    std::string Name, Key;
  };
  void fill(const std::vector<Category>& categories);
  void addTab(Node& tab, std::string key);
  void tapped(Node* tab);
  template <class Value>
  int find(Value TogglePanelView::*member, const Value& value) const {
    auto found = std::ranges::find(PanelViews, value, member);
    return found == PanelViews.end() ? -1 : static_cast<int>(found - PanelViews.begin());
  }

  int current_ = -1;
  std::string lastExtraData_;
};

// Toggles that a layout keeps together.
class ToggleGroupCtr : public Component {
 public:
  std::vector<Ref<Toggle>> groups;
  FIELDS(ToggleGroupCtr, Component, groups)
};

}  // namespace citywalk
