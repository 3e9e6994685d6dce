#include "ui/choices/toggle_group_panel.hpp"

#include "framework/device/audio_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "host/base/log.hpp"
#include "host/stage/part.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {
HOST_COMPONENT(ToggleGroupPanel);
HOST_COMPONENT(ToggleGroupCtr);

void ToggleGroupPanel::Init() {
  if (PanelViews.empty())
    for (auto& tab : node().Children()) addTab(*tab, "");
  for (int i = 0; i < static_cast<int>(PanelViews.size()); ++i) {
    Toggle& toggle = *PanelViews[i].Toggle;
    toggle.onValueChanged.RemoveOwner(this);
    toggle.onValueChanged.Add(this, [this, i](bool on) { SetTableViewActive(i, on); });
    auto& taps = EventTriggerListener::Get(*toggle.node().Parent()).OnClick;
    taps.RemoveOwner(this);
    taps.Add(this, &ToggleGroupPanel::tapped);
    InitToggleCallback(i);
  }
}

void ToggleGroupPanel::fill(const std::vector<Category>& categories) {
  for (auto& old : std::exchange(PanelViews, {})) {
    old.Toggle->onValueChanged.RemoveOwner(this);
    old.Toggle->SetIsOn(false);
  }
  current_ = -1;
  Part<ItemList>(node()).Fill(categories, [this](const Category& category, Node& tab) {
    for (auto* label : tab.GetBelow<Label>(true)) label->SetText(category.Name);
    addTab(tab, category.Key);
  });
  Init();
}

void ToggleGroupPanel::addTab(Node& tab, std::string key) {
  auto toggles = tab.GetBelow<Toggle>(true);
  if (toggles.empty()) return;
  int type = static_cast<int>(ToggleType::Package_Store_Type01) + static_cast<int>(PanelViews.size());
  PanelViews.push_back(
      {.ToggleType = static_cast<ToggleType>(type), .Toggle = toggles.front(), .ExtraData = std::move(key)});
}

void ToggleGroupPanel::tapped(Node* tab) {
  if (Core::Instance) AudioManager::Instance().PlayAudio("click");
  for (int i = 0; i < static_cast<int>(PanelViews.size()); ++i)
    if (PanelViews[i].Toggle->node().Parent() == tab && (TellsAgain || i != current_)) return Choose(i);
}

void ToggleGroupPanel::Choose(int position) {
  for (auto& other : PanelViews)
    if (&other != PanelViews.data() + position) other.Toggle->SetIsOn(false);
  current_ = position;
  if (position < 0) return;
  TogglePanelView& view = View(position);
  view.Toggle->SetIsOn(true);
  if (view.PageView) {
    view.PageView->ResetData(true);
    view.PageView->StopMovement();
  }
  if (view.TableView && view.TableView->scrollRect) {
    view.TableView->scrollRect->StopMovement();
    view.TableView->content->SetAnchoredPosition({0, 0});
  }
  CurToggleType = view.ToggleType;
  OnClick(position);
}

void ToggleGroupPanel::ChooseTypeByExtraData(const std::string& extraData) {
  int position = find(&TogglePanelView::ExtraData, extraData);
  if (position < 0)
    LogWarning("找不到Key = {}", extraData);
  else
    lastExtraData_ = extraData;
  Choose(position);
}

void ToggleGroupPanel::ChooseTypeByLastExtraData() {
  if (int position = find(&TogglePanelView::ExtraData, lastExtraData_); position >= 0) Choose(position);
}

void ToggleGroupPanel::Reset() {
  for (auto& view : PanelViews) {
    if (view.PageView) view.PageView->ResetData(true);
    if (view.TableView) view.TableView->ReLoad(0, true, true);
  }
}

void ToggleGroupPanel::SetTableViewActive(int position, bool isActive) {
  if (OnlyOneView) return;
  TogglePanelView& view = View(position);
  if (view.TableView) view.TableView->node().SetActive(isActive);
  if (view.PageView) view.PageView->node().SetActive(isActive);
}

}  // namespace citywalk
