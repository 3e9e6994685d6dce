#pragma once
#include "framework/kernel/args.hpp"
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
  Ref<Label> ToggleText;
  std::string ExtraData;  // a key of the screen's own
};
BOOST_DESCRIBE_STRUCT(TogglePanelView, (), (ToggleType, Toggle, PageView, TableView, ToggleText, ExtraData))

// A strip of tabs.
//
//   tabs->OnClick = {this, &OrderGui::ShowTab};  // (TogglePanelView&)
//   tabs->Init();
//   tabs->ChooseType(ToggleType::Order_All);
class ToggleGroupPanel : public Component {
 public:
  using View = TogglePanelView;

  // Prepare: once, after the callbacks are set
  void Init();
  void InitExtraToViewDic();  // after the screen has given the tabs their keys
  void Reset();               // empties the lists

  // Choose
  void ChooseType(ToggleType toggleType);
  void ChooseTypeByExtraData(const std::string& extraData);
  void ChooseTypeByLastExtraData();
  void ChooseView(View& view);
  View& GetCurView();
  void SetTableViewActive(View& view, bool isActive);

  Callback<ToggleType, View&> InitToggleCallback;
  Callback<View&> OnClick;
  ToggleType CurToggleType = ToggleType::None;

  std::vector<TogglePanelView> PanelViews;
  bool OnlyOneView = true;  // all tabs share their list, so none is shown or hidden
  FIELDS(ToggleGroupPanel, Component, PanelViews, OnlyOneView)

 private:
  void tapped(citywalk::Node* tab);
  View* find(ToggleType type);
  View* find(const std::string& extraData);
  static void switchOff(View* view);

  std::map<std::string, View*> extraToView;
  std::string lastExtraData;
};

// Toggles that a layout keeps together.
class ToggleGroupCtr : public Component {
 public:
  std::vector<Ref<Toggle>> groups;
  FIELDS(ToggleGroupCtr, Component, groups)
};

}  // namespace citywalk
